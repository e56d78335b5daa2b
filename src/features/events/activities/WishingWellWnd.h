#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/items/ItemBox.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

// The wishing well: its prizes by their quality, those received marked, and the price of the next wish.
class WishingWellWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void RefreshRewardWnd();
    void ShowPrizes(ItemBoxes& group, int quality);
    void OnWishing();

    std::vector<ItemBoxes> mPrizes;  // of each quality, from 1
    CostLine mCost;
    WaitButton mWish;
};

}  // namespace VurHotfixRunTime
