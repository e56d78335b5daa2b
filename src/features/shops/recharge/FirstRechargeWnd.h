#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

// Shows the reward for the first payment at stage 0; at any other stage, the first gift sold after that payment.
class FirstRechargeWnd final : public WindowBase {
public:
    void InitData(int stage) { m_stage = stage; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void Refresh();
    void Recharge1();
    void Recharge2();

    ItemBoxes mRewards;
    WaitButton mTaking;
    int m_stage = 0;
};

}  // namespace VurHotfixRunTime
