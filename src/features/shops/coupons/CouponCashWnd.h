#pragma once
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CountPicker.h"

namespace VurHotfixRunTime {

// Turns coupons into ingots, one for one.
class CouponCashWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void RefreshByCoupon();
    void OnCash();

    CountPicker mCount;
    SendOnce mCash;
};

}  // namespace VurHotfixRunTime
