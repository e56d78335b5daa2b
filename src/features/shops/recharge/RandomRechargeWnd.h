#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"

struct RechargeGift2Base;

namespace VurHotfixRunTime {

// Sells a gift that is on offer for a short time. When the player closes the window, the next new gift is shown.
class RandomRechargeWnd final : public WindowBase {
public:
    void InitData(int giftId);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mRewards.Clear(); }

private:
    void RefershInfo();

    const ::RechargeGift2Base* m_rechargeGift2Base = nullptr;
    ItemBoxes mRewards;
};

}  // namespace VurHotfixRunTime
