#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

// Sells the gifts that follow the first payment, one after the other.
class ContinuousRechargeWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mRewards.Clear(); }

private:
    void Recharge();

    ItemBoxes mRewards;
};

}  // namespace VurHotfixRunTime
