#include "features/shops/recharge/FirstRechargeWnd.h"

#include "features/shops/recharge/RechargeController.h"
#include "features/shops/recharge/RechargeGift.h"
#include "features/shops/recharge/RechargeWnd.h"
#include "features/shops/recharge/RechargeWndEvent.h"
#include "tables/catalogue/Recharge.h"
#include "ui/Window.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const auto sFirst = Describe<FirstRechargeWnd, WindowBase>();
const HubButton sButton{{.name = "Button_FirstCharge",
                         .press = [] { OpenWindow("FirstRechargeWnd", 0); },
                         .reminder = Build_Bubble::FirstCharge}};

constexpr int kFirstGift = 1;

RechargeController& Offers() { return Game::Get<RechargeController>(); }

}  // namespace

void FirstRechargeWnd::AfterInit() {
    mRewards = ItemBoxes(Find("ItemGrid"), Find("Item"));
    RegisterEventClick("Pay", [this] {
        Game::WindowsMgr().ShowWindow<RechargeWnd>();
        Close();
    });
    RegisterEventClick("Reward", [this] { mTaking.Press([&] { Offers().ReqRechargeFirstGet(); }); });
    RegisterEventClick("Pay2", [] { PayGift(kFirstGift); });
    RegisterEventClick("Close", [this] { Close(); });
}

void FirstRechargeWnd::AfterShow() {
    Listen<RechargeWndEvent::RechargeStateEvent>(&FirstRechargeWnd::Refresh);
    m_stage == 0 ? Recharge1() : Recharge2();
}

void FirstRechargeWnd::BeforeClose() {
    m_stage = 0;
    mRewards.Clear();
}

// Closes the window if its reward was taken, or no gift is left; else shows it anew.
void FirstRechargeWnd::Refresh() {
    constexpr int kNoneLeft = 2;
    const bool isOver = m_stage == 0 ? Offers().mRechargeState == RechargeController::RewardTaken
                                     : Offers().mRechargeGiftState == kNoneLeft;
    if (isOver) return Close();
    m_stage == 0 ? Recharge1() : Recharge2();
}

void FirstRechargeWnd::Recharge1() {
    constexpr int kRewards = 53;
    SetActive("Type1", true);
    SetActive("Type2", false);
    SetActive("Pay", Offers().mRechargeState == RechargeController::NothingPaid);
    SetActive("Reward", Offers().mRechargeState == RechargeController::RewardWaits);
    mRewards.Show(ParsePairs(CommonHelper::GetMessyBase(kRewards)));
}

void FirstRechargeWnd::Recharge2() {
    SetActive("Type1", false);
    SetActive("Type2", true);
    if (const auto* gift = ShowGift(mRewards, kFirstGift)) SetText("Text", gift->price, Find("Pay2"));
}

}  // namespace VurHotfixRunTime
