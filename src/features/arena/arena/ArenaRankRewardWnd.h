#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/RowItems.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// Lists what each range of ranks earns, every day and when it is first reached.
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
