#include "features/events/activities/WelfareWnd_IntegralTask.h"

#include "features/events/activities/ActIntergralController.h"
#include "features/remind/RemindController.h"
#include "protocol/ActIntergral.h"
#include "tables/catalogue/Draws.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/rewards/GoalRow.h"
#include "ui/shared/JumpWndHelper.h"

namespace VurHotfixRunTime {

static ActIntergralController& IntegralTasks() { return Game::Get<ActIntergralController>(); }

static const auto sType = Describe<WelfareWnd_IntegralTask, WindowBase>();
static const TabPage sPage{"WelfareWnd_IntegralTask",
                           "WelfareWnd",
                           4,
                           {.isShown = [] { return IntegralTasks().OpenState(); },
                            .mark = MarkTab<Build_Bubble::Welfare, Build_Child::Subset_4>}};

void WelfareWnd_IntegralTask::AfterInit() {
    mTags = std::make_unique<TagTool>(Find("Tab"), [this](auto&) {
        mGoals.Clear();  // shows the other group from its top
        RefreshList();
    });
    mChests = UIGridTool(Find("BoxList"), nullptr);
    mGoals.Use(Find("RewardView"));
}

void WelfareWnd_IntegralTask::AfterShow() {
    Listen<ActIntergralInfoEvent>(&WelfareWnd_IntegralTask::Refresh);
    mTags->Select(0);
    Refresh();
}

void WelfareWnd_IntegralTask::Refresh() {
    constexpr int kOnce = 1, kOnceText = 983, kRenewedText = 982;
    IntegralTasks().GetInfoAgain();
    SetText("IntegralNum", IntegralTasks().Score());
    SetText("Time", DateRange(IntegralTasks().GetActivity().Begin(), IntegralTasks().GetActivity().End()));
    SetText("Billboard", CommonHelper::GetTranslate(IntegralTasks().Kind() == kOnce ? kOnceText : kRenewedText));
    for (const auto group : {ActIntergralController::Recharge, ActIntergralController::Common})
        SetDot(mTags->Get(group - 1), IntegralTasks().IsReady(group), "Alert");
    RefreshBox();
    RefreshList();
}

void WelfareWnd_IntegralTask::RefreshBox() {
    constexpr int kPoints = 31086;
    constexpr ClaimCell::Marks kChest{.ready = "Message", .taken = "Open", .closed = "Close"};
    static const std::vector<std::string> kWoods{"wood", "silver", "gold"};
    mChests.Fill(IntegralTasks().Chests(),
                 [this, &kChest](engine::Node* cell, const std::shared_ptr<Msg::ActReward>& chest, int place) {
                     const std::string& wood = kWoods[static_cast<size_t>(std::clamp(chest->RewardType, 0, 2))];
                     SetPicture("Open", "chests", "chest_open_" + wood, cell);
                     SetPicture("Close", "chests", "chest_" + wood, cell);
                     SetText("Caption", CommonHelper::Format(kPoints, chest->RewardScore), cell);
                     ClaimCell::Show(cell,
                                     {.state = IntegralTasks().StateOf(*chest),
                                      .reward = chest->RewardId,
                                      .claim = [place] { IntegralTasks().ReqActIntergralGetReward(place); }},
                                     kChest);
                 });
}

void WelfareWnd_IntegralTask::RefreshList() {
    auto goals = IntegralTasks().GetActIntergralEvents(
        static_cast<ActIntergralController::Group>(mTags->GetSelectTagIndex() + 1));
    std::ranges::stable_sort(goals, {}, [](const auto& goal) { return ClaimOrder(EClaim{goal->State}); });
    mGoals.Fill(
        goals, &Msg::ActIntergralEvent::EventId, [this](engine::Node* cell, const Msg::ActIntergralEvent& goal) {
            const auto* row = ActIntegralEventBaseManager::instance().FindOrLog(goal.EventId);
            if (!row) return;
            GoalRow::Show(cell, {.name = engine::Format(row->content, goal.Count, row->count),
                                 .state = EClaim{goal.State},
                                 .reward = row->reward,
                                 .claim = [id = row->id] { IntegralTasks().ReqActIntergralGetEventReward(id); },
                                 .go = [this, row] { JumpWndHelper::JumpWnd(row->JumpTo.id, ParentWindow()); }});
            SetText("TargetIntegralNum", engine::Format("+{0}", row->score), cell);
        });
}

}  // namespace VurHotfixRunTime
