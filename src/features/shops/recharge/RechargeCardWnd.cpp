#include "features/shops/recharge/RechargeCardWnd.h"

#include "clock/HeartBeatController.h"
#include "features/shops/recharge/Pay.h"
#include "features/shops/recharge/RechargeController.h"
#include "features/shops/recharge/RechargeWndEvent.h"
#include "startup/basics/Spans.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Recharge.h"
#include "ui/Window.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<RechargeCardWnd, WindowBase>();
const HubButton sButton{{.name = "Button_Card", .press = [] { OpenWindow("RechargeCardWnd"); }}};

constexpr int kCard = 1;  // type of the cards' offers
enum Card { Permanent = 3, Monthly = 4 };
enum Text { kBuy = 696, kProlong = 697, kDaysLeft = 692, kNotActive = 932 };

RechargeController& Recharge() { return Game::Get<RechargeController>(); }

std::string PriceOf(Card card) {
    const auto* row = RechargeCardBaseManager::instance().Find(card);
    return row ? row->price : "";
}

void ShowRewards(ItemBoxes& boxes, Card card) {
    const auto* row = RechargeCardBaseManager::instance().Find(card);
    const auto* reward = row ? RewardBaseManager::instance().Find(row->reward) : nullptr;
    if (reward) boxes.Show(reward->CommonItems.data);
}

}  // namespace

void RechargeCardWnd::AfterInit() {
    mSevenRew = ItemBoxes(Find("Seven_Reward"), Find("Item"));
    mThirtyRew = ItemBoxes(Find("Thirty_Reward"), Find("Item"));
    RegisterEventClick("Button_Seven", [] { Pay({Permanent, kCard}); });
    RegisterEventClick("Button_Thirty", [] { Pay({Monthly, kCard}); });
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void RechargeCardWnd::AfterShow() {
    Listen<RechargeWndEvent::RechargeInfoEvent>(&RechargeCardWnd::RefreshUI);
    ShowRewards(mSevenRew, Permanent);
    ShowRewards(mThirtyRew, Monthly);
    RefreshUI();
}

void RechargeCardWnd::BeforeClose() {
    mSevenRew.Clear();
    mThirtyRew.Clear();
}

void RechargeCardWnd::RefreshUI() {
    RefreshSeven();
    RefreshThirty();
}

void RechargeCardWnd::RefreshSeven() {
    const bool isOwned = Recharge().PermanentCardActivate();
    SetActive("RemoveWAT", isOwned);
    SetActive("Button_Seven", !isOwned);
    SetText("SevenText", CommonHelper::Format(kBuy, PriceOf(Permanent)));
}

void RechargeCardWnd::RefreshThirty() {
    const int64_t left = Recharge().MonthlyCardZEndTime() - HeartBeatController::MSecond();
    SetText("ThirtyTimeText",
            left < 0 ? CommonHelper::GetTranslate(kNotActive) : CommonHelper::Format(kDaysLeft, left / kDay));
    SetText("ThirtyText", CommonHelper::Format(left < 0 ? kBuy : kProlong, PriceOf(Monthly)));
}

}  // namespace VurHotfixRunTime
