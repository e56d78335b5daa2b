#include "features/shops/recharge/ContinuousRechargeWnd.h"

#include "features/shops/recharge/RechargeController.h"
#include "features/shops/recharge/RechargeGift.h"
#include "features/shops/recharge/RechargeWndEvent.h"
#include "tables/catalogue/Recharge.h"
#include "ui/Window.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<ContinuousRechargeWnd, WindowBase>();
const HubButton sButton{{.name = "Button_SecondCharge", .press = [] { OpenWindow("ContinuousRechargeWnd"); }}};

RechargeController& Offers() { return Game::Get<RechargeController>(); }

}  // namespace

void ContinuousRechargeWnd::AfterInit() {
    mRewards = ItemBoxes(Find("ItemGrid"), Find("Item"));
    RegisterEventClick("Pay2", [] { PayGift(Offers().mRechargeGiftId); });
    RegisterEventClick("Close", [this] { Close(); });
}

void ContinuousRechargeWnd::AfterShow() {
    Listen<RechargeWndEvent::RechargeStateEvent>(&ContinuousRechargeWnd::Recharge);
    Recharge();
}

void ContinuousRechargeWnd::Recharge() {
    if (!Offers().RechargeGiftOpen()) return Close();
    const auto* gift = ShowGift(mRewards, Offers().mRechargeGiftId);
    if (!gift) return;
    const auto& steps = Find("Step")->Children();
    for (size_t step = 0; step < steps.size(); ++step)
        SetActive(steps[step].get(), static_cast<int>(step) == gift->Uiicon);
    SetText("Text", gift->price, Find("Pay2"));
}

}  // namespace VurHotfixRunTime
