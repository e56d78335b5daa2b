#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/items/ItemBox.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

// Shows the wishing well's prizes by quality, marks those received, and tells the price of the next wish.
class WishingWellWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void RefreshRewardWnd();
    void ShowPrizes(ItemBoxes& group, int quality);
    void OnWishing();

    std::vector<ItemBoxes> mPrizes;  // one group for each quality, from 1
    CostLine mCost;
    WaitButton mWish;
    std::shared_ptr<const void> mQuestion;  // asks whether the player is sure to wish; closes with this window
};

}  // namespace VurHotfixRunTime
