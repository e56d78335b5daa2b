#include "features/events/welfare/WelfareWnd_Invest.h"

#include "clock/HeartBeatController.h"
#include "features/remind/RemindController.h"
#include "features/shops/recharge/Pay.h"
#include "features/shops/recharge/RechargeController.h"
#include "features/shops/recharge/RechargeWndEvent.h"
#include "framework/Records.h"
#include "protocol/Recharge.h"
#include "tables/catalogue/Recharge.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/shared/ClaimCell.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<WelfareWnd_Invest, WindowBase>();
static const TabPage sPage{"WelfareWnd_Invest", "WelfareWnd", 7,
                           {.isShown = [] { return Game::Get<RechargeController>().isInfoShow(); },
                            .mark = MarkTab<Build_Bubble::Welfare, Build_Child::Subset_6>}};

namespace {

constexpr int kGold = 101002;

RechargeController& Mine() { return Game::Get<RechargeController>(); }

// "3天后", on the last day its hours.
std::string TimeLeft(int64_t seconds) {
    constexpr int kDays = 31088;
    constexpr int64_t kDay = 86'400;
    return seconds < kDay ? engine::Format("{0:D2}:{1:D2}:{2:D2}", seconds / 3600, seconds / 60 % 60, seconds % 60)
                          : CommonHelper::Format(kDays, seconds / kDay);
}

}  // namespace

void WelfareWnd_Invest::AfterShow() {
    Listen<RechargeWndEvent::L2C_InvestInfoEvent>(&WelfareWnd_Invest::Refresh);
    Mine().C2L_InvestInfo();
    Refresh();
}

void WelfareWnd_Invest::Refresh() {
    constexpr std::array kPlans{"Villa", "Mine"};
    for (size_t plan = 0; plan < kPlans.size(); ++plan)
        if (const auto* row = RechargeInvestBaseManager::instance().Get(static_cast<int>(plan)))
            ShowPlan(Find(kPlans[plan]), *row);
}

// Until it is known whether he has it, the player cannot buy it.
void WelfareWnd_Invest::ShowPlan(engine::Node* place, const ::RechargeInvestBase& row) {
    const auto& info = Mine().Info();
    const auto plan = info ? Records::Find(info->Invest, &Msg::InvestMsg::Id, row.id) : nullptr;
    engine::Node* buy = Find("Button_Buy", place);
    SetActive(buy, info && !plan);
    SetText("Text", engine::Format("{0}元", row.sdk1_money), buy);
    RegisterEventClick(buy, [&row] { Pay({row.id, row.rType}); });
    SetActive("Profit", plan != nullptr, place);
    ShowDays(place, row, plan.get());

    const bool isPaidBack = plan && !std::ranges::count(plan->State, 0);
    engine::Node* extra = Find("Extra", place);
    SetActive(extra, isPaidBack);
    if (isPaidBack)
        ClaimCell::Show(extra, {.state = EClaim{plan->DayRewaredState},
                                .claim = [id = row.id] { Mine().C2L_InvestGetDayReward(id); },
                                .items = ParsePairs(row.exreward)});
}

void WelfareWnd_Invest::ShowDays(engine::Node* place, const ::RechargeInvestBase& row, const Msg::InvestMsg* plan) {
    constexpr int kDay = 31087;
    const auto times = ParseNumbers(row.time), rewards = ParseNumbers(row.reward);
    const auto& cells = Find("View", place)->Children();
    bool isNextKnown = !plan;  // the first that is still locked says when it opens
    for (size_t day = 0; day < std::min({cells.size(), times.size(), rewards.size()}); ++day) {
        engine::Node* cell = cells[day].get();
        const int64_t opens = plan ? plan->StartTime / 1000 + times[day] * 60 : 0;
        const bool isTaken = plan && day < plan->State.size() && plan->State[day] != 0;
        const bool isOpen = plan && opens <= HeartBeatController::Second();
        const EClaim state = isTaken ? EClaim::Taken : isOpen ? EClaim::Ready : EClaim::NotYet;
        const auto claim = [id = row.id, day] { Mine().C2L_InvestGet(id, static_cast<int>(day)); };
        ClaimCell::Show(cell, {.state = state, .claim = claim, .items = {{kGold, rewards[day]}}});
        SetText("Word", CommonHelper::Format(kDay, day + 1), cell);
        const bool isNext = state == EClaim::NotYet && !std::exchange(isNextKnown, true);
        SetActive("Wait", isNext, cell);
        if (isNext) CountDownTo(Find<engine::Text>("Wait", cell), opens, [this] { Refresh(); }, &TimeLeft);
    }
}

}  // namespace VurHotfixRunTime
