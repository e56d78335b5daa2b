/*
 * Draws the current month as a list of days with their rewards and claim states. The page keeps no
 * sign-in data of its own: it reads SignController each time RefreshInfo() runs. A press on the
 * waiting day sends ReqSignIn(), and the replies to that lead to SignUpdateEvent, which draws the
 * page again.
 */
#include "features/events/welfare/WelfareWnd_DailyCheck.h"

#include "clock/HeartBeatController.h"
#include "features/events/welfare/SignController.h"
#include "features/guide/FunctionController.h"
#include "features/remind/RemindController.h"
#include "features/remind/RemindEvent.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Events.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/rewards/ClaimCell.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<WelfareWnd_DailyCheck, WindowBase>();
// The tab number is 0 but the function that unlocks it is 1, the same one that
// SignController::IsDue() asks for.
static const TabPage sPage{"WelfareWnd_DailyCheck",
                           "WelfareWnd",
                           0,
                           {.isShown = IsFunctionOpen<ClientBuildingType::Welfare, 1>,
                            .mark = MarkTab<Build_Bubble::Welfare, Build_Child::Subset_0>}};

namespace {

SignController& DailySign() { return Game::Get<SignController>(); }

EClaim StateOf(int day) {
    // The waiting day is tested first, then the count decides. With 8 rewards taken and day 9
    // waiting, day 8 is taken, day 9 ready and day 10 not yet due. Since mDays is a count, a
    // missed date leaves no gap in the list.
    if (DailySign().IsSign && day == DailySign().mCurDay) return EClaim::Ready;
    return day <= DailySign().mDays ? EClaim::Taken : EClaim::NotYet;
}

// A day without a table row is logged and left out, so the result can be shorter than count.
std::vector<const ::SignBase*> DaysOf(int month, int count) {
    std::vector<const ::SignBase*> days;
    for (int day = 1; day <= count; ++day)
        if (const auto* row = SignBaseManager::instance().Find(month, day))
            days.push_back(row);
        else
            Logger::LogErrorFormat("SignBaseManager null Month:{0} Day:{1}", month, day);
    return days;
}

}  // namespace

void WelfareWnd_DailyCheck::AfterInit() {
    mDays.Use(Find("RewardList"));
    mEffects = AddComponent<WndPlayEffectComponent>();
}

void WelfareWnd_DailyCheck::AfterShow() {
    Listen<RemindEvent::SignUpdateEvent>(&WelfareWnd_DailyCheck::RefreshInfo);
    RefreshInfo();
}

void WelfareWnd_DailyCheck::RefreshInfo() {
    constexpr int kMonth = 649, kDaysTaken = 650, kInAll = 651, kDaysLeft = 715;
    const DateTime today = HeartBeatController::Date(HeartBeatController::MSecond());
    const int count = DateTime::DaysInMonth(today.Year(), today.Month());
    mEffects->ClearAllEffect();
    mDays.Fill(DaysOf(today.Month(), count), &SignBase::day,
               [this](engine::Node* cell, const ::SignBase& row) { ShowDay(cell, row); });
    // The count of taken rewards is also the zero-based index of the next day: 8 reveals day 9.
    // The limit keeps a fully taken month at its last row.
    Find<engine::RecyclingList>("RewardList")->Reveal(std::min(DailySign().mDays, mDays.Count() - 1));
    SetText("MonthText", CommonHelper::Format(kMonth, today.Month()));
    SetText("MonthNum", CommonHelper::Format(kDaysTaken, DailySign().mDays));
    SetText("Text", CommonHelper::Format(kInAll, DailySign().mDayCount), Find("CheckNum"));
    // Today is not counted: on the 12th of a month with 30 days, 18 are left.
    SetText("TimeText", CommonHelper::Format(kDaysLeft, count - today.Day()));
}

void WelfareWnd_DailyCheck::ShowDay(engine::Node* cell, const ::SignBase& row) {
    constexpr int kNthDay = 31085, kWaits = 22;
    constexpr ClaimCell::Marks kMarks{.ready = "Now", .taken = "HadCheck"};
    const EClaim state = StateOf(row.day);
    SetText("Day_Num", CommonHelper::Format(kNthDay, row.day), cell);
    ClaimCell::Show(cell, {.state = state, .reward = row.rewardid, .claim = [] { DailySign().ReqSignIn(); }}, kMarks);
    engine::Node* item = Find("Item", cell);
    // A cell can be filled again for another state, so an old effect has to go before the waiting
    // day gets its own.
    mEffects->ClearItemEffect(item);
    if (state == EClaim::Ready) mEffects->PlayEffect(kWaits, item);
}

}  // namespace VurHotfixRunTime
