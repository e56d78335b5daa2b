#include "features/shops/coupons/CouponCashWnd.h"

#include "features/shops/coupons/CouponController.h"
#include "protocol/AchievementCommands.h"
#include "ui/Window.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<CouponCashWnd, WindowBase>();
static const HubButton sButton{{.name = "Button_Coupon", .press = [] { OpenWindow("CouponCashWnd"); }}};

static CouponController& Coupons() { return Game::Get<CouponController>(); }

void CouponCashWnd::AfterInit() {
    mCount.Use(Find("CC"));
    mCount.OnChange([this](int count) { SetText("NumText", count, Find("Yuanbao")); });
    RegisterEventClick("Cash", [this] { OnCash(); });
    RegisterEventClick("Close", [this] { Close(); });
}

void CouponCashWnd::AfterShow() {
    Listen<CouponInfoEvent>(&CouponCashWnd::RefreshByCoupon);
    Coupons().ReqCouponInfo();
    RefreshByCoupon();
}

void CouponCashWnd::RefreshByCoupon() {
    SetText("NumText", Coupons().m_HoldCoupon, Find("Dianquan"));
    mCount.Show(0, Coupons().m_HoldCoupon);
}

void CouponCashWnd::OnCash() {
    constexpr int kQuestion = 12135, kTooPoor = 137, kHowMany = 31054;
    const int count = mCount.Count();
    if (count < 1) return TipsWnd::ShowText(Coupons().m_HoldCoupon > 0 ? kHowMany : kTooPoor);
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kQuestion, count), [this, count] {
        mCash.SendAwaiting<L2C_RspCouponInfoChgCommand>([count] { Coupons().ReqCouponInfoChg(count); });
    });
}

}  // namespace VurHotfixRunTime
