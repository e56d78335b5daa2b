#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// What each range of ranks earns, every day and when it is first reached.
class ArenaRankRewardWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mItems.clear(); }

private:
    Rows mRanges;
    std::vector<ItemBoxes> mItems;
};

}  // namespace VurHotfixRunTime
