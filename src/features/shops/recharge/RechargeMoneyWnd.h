#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// Sells ingots for real money.
class RechargeMoneyWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "RechargeWnd_Money"; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void RefreshUI();
    Rows mPacks;
};

}  // namespace VurHotfixRunTime
