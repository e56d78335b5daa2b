/*
 * Shows two investment plans with their daily payouts and plays an effect when a payout has been
 * claimed. Refresh() runs when the page opens, when InvestInfoEvent arrives and when a countdown
 * ends. ShowDays() compares the new states with those kept in the plan from the last drawing: a
 * day that went from ready to taken starts Burst(), which sorts the days partway through its
 * effect, and otherwise Arrange() sorts them at once. AfterShow() empties the kept states, so
 * opening the page does not replay a claim.
 */
#include "features/events/welfare/WelfareWnd_Invest.h"

#include <numeric>

#include "clock/HeartBeatController.h"
#include "engine/Tween.h"
#include "features/remind/RemindController.h"
#include "features/shops/recharge/Pay.h"
#include "features/shops/recharge/RechargeController.h"
#include "features/shops/recharge/RechargeWndEvent.h"
#include "framework/Records.h"
#include "protocol/Recharge.h"
#include "rules/KnownItem.h"
#include "startup/basics/Spans.h"
#include "startup/basics/Utility.h"
#include "tables/catalogue/Recharge.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/Numeral.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<WelfareWnd_Invest, WindowBase>();
static const TabPage sPage{"WelfareWnd_Invest",
                           "WelfareWnd",
                           7,
                           {.isShown = [] { return Game::Get<RechargeController>().isInfoShow(); },
                            .mark = MarkTab<Build_Bubble::Welfare, Build_Child::Subset_6>}};

namespace {

RechargeController& Recharge() { return Game::Get<RechargeController>(); }

// Writes the time left: "3天后", on the last day a clock time.
std::string TimeLeft(int64_t seconds) {
    constexpr int kDays = 31088;
    // 200,000 seconds are two full days and are written as "2天后"; the rest of a day is dropped.
    const int64_t days = seconds * kSecond / kDay;
    return days ? CommonHelper::Format(kDays, days) : Utility::TimeStrBySecond(seconds);
}

}  // namespace

void WelfareWnd_Invest::AfterInit() {
    mEffects = AddComponent<WndPlayEffectComponent>();
    mPlans.clear();
    // The order of the names matters: Refresh() pairs each place with the table row at the same
    // position.
    for (const char* name : {"Villa", "Mine"}) {
        engine::Node* place = Find(name);
        mPlans.emplace_back(place, UIGridToolEx(Find("Places", place), nullptr, Find("View", place), nullptr));
    }
}

void WelfareWnd_Invest::AfterShow() {
    for (Plan& plan : mPlans) {
        // Without earlier states, ShowDays() finds no day that has just been claimed, so no burst
        // plays on opening.
        plan.states.clear();
        Find<engine::ScrollView>("Days", plan.place)->SetPosition({});  // days to claim come first
        for (int day = 0; day < plan.Days().Count(); ++day)
            engine::FadeTo(plan.Days().Get(day), 1, 0);  // shows a day that Burst() has hidden
    }
    Listen<RechargeWndEvent::L2C_InvestInfoEvent>(&WelfareWnd_Invest::Refresh);
    Recharge().C2L_InvestInfo();
    Refresh();
}

void WelfareWnd_Invest::Update(float) {
    for (Plan& plan : mPlans) plan.row.Update();
}

void WelfareWnd_Invest::Refresh() {
    for (size_t plan = 0; plan < mPlans.size(); ++plan)
        if (const auto* row = RechargeInvestBaseManager::instance().Get(static_cast<int>(plan)))
            ShowPlan(mPlans[plan], *row);
}

// Shows the plan's days. The button to buy appears once the server has told that the player lacks the plan.
void WelfareWnd_Invest::ShowPlan(Plan& plan, const ::RechargeInvestBase& row) {
    const auto& info = Recharge().Info();
    // A null result has two causes: the server has not answered yet, or the player lacks the plan.
    // The button needs info as well to tell them apart.
    const auto bought = info ? Records::Find(info->Invest, &Msg::InvestMsg::Id, row.id) : nullptr;
    engine::Node* buy = Find("Button_Buy", plan.place);
    SetActive(buy, info && !bought);
    SetText("Text", engine::Format("{0}元", row.sdk1_money), buy);
    // The handler keeps a reference to the table row, so the row has to outlive the button's
    // handler.
    RegisterEventClick(buy, [&row] { Pay({row.id, row.rType}); });
    for (const char* shines : {"Profit", "Image_A"}) SetActive(shines, bought != nullptr, plan.place);
    ShowDays(plan, row, bought.get());

    // The extra reward appears once no state of the plan is 0, that is, when every payout has been
    // taken. States of 1, 1, 0 still hide it.
    const bool isPaidBack = bought && !std::ranges::count(bought->State, 0);
    engine::Node* extra = Find("Extra", plan.place);
    SetActive(extra, isPaidBack);
    if (isPaidBack)
        ClaimCell::Show(extra, {.state = EClaim{bought->DayRewaredState},
                                .claim = [id = row.id] { Recharge().C2L_InvestGetDayReward(id); },
                                .items = ParsePairs(row.exreward)});
}

void WelfareWnd_Invest::ShowDays(Plan& plan, const ::RechargeInvestBase& row, const Msg::InvestMsg* bought) {
    constexpr int kNthDay = 31087, kGlow = 33;
    const auto rewards = ParseNumbers(row.reward);
    // The cells have to exist before the hint below counts them and the loop fetches them.
    plan.row.GenerateElem(static_cast<int>(rewards.size()));
    SetText("Hint", engine::Format("买下一次，{0}天里天天有元宝。", Numeral(plan.Days().Count())), plan.place);
    // Takes out the old states for the comparison and leaves an empty list for the loop to fill.
    const auto before = std::exchange(plan.states, {});
    engine::Node* taken = nullptr;
    // Without a bought plan the flag starts as true, so no day shows a countdown.
    bool isNextKnown = !bought;  // only the next locked day tells when it can be claimed
    for (size_t day = 0; day < rewards.size(); ++day) {
        engine::Node* cell = plan.Days().Get(static_cast<int>(day));
        const int64_t opens = bought ? RechargeController::PayoutTime(*bought, day) : 0;
        // The state list may be shorter than the rewards; a day beyond it counts as not taken.
        const bool isTaken = bought && day < bought->State.size() && bought->State[day] != 0;
        const bool isOpen = bought && opens <= HeartBeatController::MSecond();
        // Taken comes first, because the payout time of a taken day has usually passed as well.
        const EClaim state = isTaken ? EClaim::Taken : isOpen ? EClaim::Ready : EClaim::NotYet;
        const auto claim = [id = row.id, day] { Recharge().C2L_InvestGet(id, static_cast<int>(day)); };
        ClaimCell::Show(cell, {.state = state, .claim = claim, .items = {{KnownItem::Gold, rewards[day]}}});
        SetText("Word", CommonHelper::Format(kNthDay, day + 1), cell);
        // The exchange runs only for a locked day, and the first one sets the flag. With taken,
        // ready, locked, locked, the third day gets the countdown and the fourth does not.
        const bool isNext = state == EClaim::NotYet && !std::exchange(isNextKnown, true);
        SetActive("Wait", isNext, cell);
        if (isNext)
            CountDownTo(
                Find<engine::Text>("Wait", cell), opens, [this] { Refresh(); }, &TimeLeft);
        engine::Node* mark = Find("Ready", cell);
        // The cast gives both branches the type void, as the conditional needs.
        state == EClaim::Ready ? void(mEffects->PlayEffect(kGlow, mark)) : mEffects->ClearItemEffect(mark);
        plan.states.push_back(state);
        // Ready before and taken now means that the claim has just succeeded. If several days
        // changed at once, the last one gets the burst.
        if (day < before.size() && before[day] == EClaim::Ready && isTaken) taken = cell;
    }
    // Comes after the loop because both paths sort by plan.states, which has to be complete.
    taken ? mSteps.Run(Burst(plan, taken)) : Arrange(plan);
}

// Sorts the days. Each moves to its new place `each` seconds after the one before.
void WelfareWnd_Invest::Arrange(Plan& plan, float each, float first) {
    std::vector<int> order(plan.states.size());
    std::iota(order.begin(), order.end(), 0);
    // The stable sort keeps days of equal rank in calendar order.
    std::ranges::stable_sort(order, {}, [&plan](int day) { return ClaimOrder(plan.states[static_cast<size_t>(day)]); });
    // Places are filled from the front, so moving a later cell does not disturb those already set.
    for (int place = 0; place < std::ssize(order); ++place)
        plan.Days().Get(order[static_cast<size_t>(place)])->SetSiblingIndex(place);
    plan.row.StartAnimation(each, first);
}

// Plays the effect on the claimed day, hides the day while the others move, then shows it at its
// new place. It runs over many frames and holds a reference to the plan, so mPlans must not be
// rebuilt meanwhile.
engine::Task<> WelfareWnd_Invest::Burst(Plan& plan, engine::Node* day) {
    constexpr int kBurst = 34;
    constexpr float kGone = 1.5f, kFirst = 0.5f, kEach = 0.07f;
    const auto* rewards = Game::WindowsMgr().FindWindow<RewardItemWnd>();
    // Waits until the window of the rewards no longer covers this page.
    while (rewards && (rewards->IsLoading() || rewards->IsVisible())) co_await engine::NextFrame();
    engine::Node* pivot = Find("Pivot", plan.place);
    // The pivot takes the day's position before Arrange() moves the day, so the effect plays where
    // the player saw it.
    pivot->SetPosition(day->Position());
    mEffects->PlayEffect(kBurst, pivot);
    engine::FadeTo(day, 0, 0).SetRealTime();
    // With seven days at 0.07 seconds each, the last one starts 0.42 seconds after the first,
    // while the claimed day stays hidden for 1.5 seconds.
    Arrange(plan, kEach, kFirst);
    co_await engine::Seconds(kGone);
    engine::FadeTo(day, 1, kFirst).SetRealTime();
}

}  // namespace VurHotfixRunTime
