#include "features/events/feasts/CelebrationWnd.h"

#include "engine/RectTransform.h"
#include "ui/Window.h"
#include "ui/rewards/GoalRow.h"
#include "ui/shared/JumpWndHelper.h"

namespace VurHotfixRunTime {

static const auto sCelebration = Describe<CelebrationWnd, WindowBase>();
static const auto sReturn = Describe<ReturnWnd, WindowBase>();

static constexpr int kStillToCome = 31028;

template <class Controller>
static FeastController& The() {
    return Game::Get<Controller>();
}
CelebrationWnd::CelebrationWnd() : FeastWnd(&The<SevenDay2Controller>) {}
ReturnWnd::ReturnWnd() : FeastWnd(&The<SevenDay3Controller>) {}

void FeastWnd::AfterInit() {
    mPrize.Use(*this, Find("Follow"));
    mGoals.Use(Find("TaskView"));
    for (size_t day = 0; engine::Node* tab = Find("Tab")->Child(day); ++day)
        RegisterEventClick(tab, [this, day] { OnTab(static_cast<int>(day)); });
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void FeastWnd::AfterShow() {
    Listen<FeastUpdateEvent>(&FeastWnd::Refresh);
    if (!mFeast().GetActivity().IsOpen()) return Close();
    m_CurrentDay = std::min(mFeast().CurrentDay(), 0);  // opens at the first day's goals, also on later days
    if (m_CurrentDay < 0) TipsWnd::ShowText(kStillToCome);
    mPrize.Show(mFeast().Prize());
    Refresh();
}

void FeastWnd::OnTab(int day) {
    if (day > mFeast().CurrentDay()) return TipsWnd::ShowText(kStillToCome);
    if (std::exchange(m_CurrentDay, day) == day) return;
    mGoals.Clear();  // shows the other day's goals from their top
    Refresh();
}

void FeastWnd::Refresh() {
    RefreshTabs();
    RefreshScore();
    RefreshTaskList();
    ShowTimeLeft();
}

void FeastWnd::RefreshTabs() {
    for (size_t day = 0; engine::Node* tab = Find("Tab")->Child(day); ++day) {
        TagTool::SetTagType(tab, std::cmp_equal(day, m_CurrentDay));
        SetDot(tab, std::cmp_less_equal(day, mFeast().CurrentDay()) && mFeast().TaskState(day), "Alert");
    }
}

// Places each reward along the bar at the score that it needs.
void FeastWnd::RefreshScore() {
    const auto& rewards = mFeast().GetPlan().rewards;
    if (rewards.empty()) return;
    auto* bar = Find<engine::Slider>("Exp");
    const auto full = static_cast<float>(rewards.back().score);
    SetText("ScoreText", mFeast().Score());
    ShowRatio(bar, mFeast().Score(), full);
    for (size_t place = 0; engine::Node* cell = Find("ScoreReward")->Child(place); ++place) {
        SetActive(cell, place < rewards.size());
        if (place >= rewards.size()) continue;
        const auto& reward = rewards[place];
        cell->Rect()->SetAnchoredPosition({bar->node()->Rect()->Size().x * static_cast<float>(reward.score) / full, 0});
        SetText("Text", reward.score, cell);
        ClaimCell::Show(cell, {.state = mFeast().GetScoreRewardInfo(reward.id).state,
                               .reward = reward.reward,
                               .claim = [this, id = reward.id] { mFeast().ReqScoreGet(id); }});
    }
}

void FeastWnd::RefreshTaskList() {
    constexpr int kProgress = 31027;
    const auto& days = mFeast().GetPlan().days;
    if (static_cast<size_t>(m_CurrentDay) >= days.size()) return mGoals.Clear();
    mGoals.Fill(days[static_cast<size_t>(m_CurrentDay)], &FeastController::Goal::id,
                [this](engine::Node* row, const FeastController::Goal& goal) {
                    const auto [count, state] = mFeast().GetTaskInfo(goal.id);
                    GoalRow::Goal shown{.name = goal.name,
                                        .text = CommonHelper::Format(kProgress, count, goal.target),
                                        .state = state,
                                        .reward = goal.reward,
                                        .claim = [this, id = goal.id] { mFeast().ReqGet(id); }};
                    if (!goal.way.empty()) shown.go = [this, way = goal.way] { JumpWndHelper::JumpWnd(way, this); };
                    GoalRow::Show(row, shown);
                    ShowRatio(row->Find<engine::Slider>("jindu"), count, goal.target);  // only ReturnWnd has this bar
                });
}

// Shows the days left, and on the last day a countdown.
void FeastWnd::ShowTimeLeft() {
    constexpr int kDays = 92;
    auto* text = Find<engine::Text>("TimeText");
    if (mFeast().ResidueDay() > 0) {
        StopCountDown(text);
        text->SetText(CommonHelper::Format(kDays, mFeast().ResidueDay()));
    } else {
        CountDownTo(text, mFeast().GetActivity().End());
    }
}

}  // namespace VurHotfixRunTime
