#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/RowItems.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// Lists the rewards for each range of ranks: every day's, and the one for reaching the range for the first time.
class ArenaRankRewardWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mItems.Clear(); }

private:
    Rows mRanges;
    RowItems mItems;
};

}  // namespace VurHotfixRunTime
