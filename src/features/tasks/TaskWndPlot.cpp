#include "features/tasks/TaskWndPlot.h"

#include "features/character/CharacterDataCtrlEvents.h"
#include "features/remind/RemindController.h"
#include "features/tasks/LoopMissionData.h"
#include "features/tasks/TaskController.h"
#include "features/tasks/TaskEvent.h"
#include "features/tasks/TaskTexts.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/Task.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Tasks.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/shared/JumpWndHelper.h"

namespace VurHotfixRunTime {

namespace {
const auto sType = Describe<TaskWndPlot, WindowBase>();
const TabPage sPage{"TaskWndPlot", "TaskWnd", 0};
constexpr int kNewTask = 7;  // id of an effect
}  // namespace

void TaskWndPlot::AfterInit() {
    mMissionView = LoopMissionData::UseIn(Find<engine::RecyclingList>("MissionView"));
    mMissionInfo = Find("MissionInfo");
    mRewardItemBoxs = ItemBoxes(Find("ItemView"), Find("Item"));
    mEffects = AddComponent<WndPlayEffectComponent>();
    RegisterEventClick("Button_Sure", [this] { Game::Get<TaskController>().ReqTaskPickUp(mTaskInfo->TaskId); });
    RegisterEventClick("Button_Cancel", [this] { OnGiveUp(); });
    RegisterEventClick("Button_Reward", [this] { OnReward(); });
    RegisterEventClick("Button_Goto", [this] { OnGoto(); });
}

void TaskWndPlot::AfterShow() {
    Listen<TaskEvent::TaskClickEvent>(&TaskWndPlot::ShowInfo);
    Listen<TaskEvent::TaskInfoEvent>(&TaskWndPlot::Refresh);
    Listen<TaskEvent::TaskUpdateEvent>(&TaskWndPlot::OnTaskUpdate);
    Listen<TaskEvent::NewTaskEffectEvent>(&TaskWndPlot::OnNewTask);
    Listen<CharacterDataCtrlEvents::LevelChangedEvent>(&TaskWndPlot::Refresh);
    Refresh();
    Game::Get<RemindController>().EnterBubble(Build_Bubble::Task);
}

void TaskWndPlot::BeforeClose() {
    mMissionView->Fill(0);
    mRewardItemBoxs.Clear();
    mTaskInfo = nullptr;
}

void TaskWndPlot::Refresh() {
    auto& tasks = Game::Get<TaskController>();
    tasks.TaskSort();
    mMissionView->Fill(tasks.AllTaskCount(), 0);
    ShowInfo();
}

// ---- The chosen task

void TaskWndPlot::ShowInfo() {
    mTaskInfo = Game::Get<TaskController>().CurrentTaskInfo();
    SetActive(mMissionInfo, mTaskInfo != nullptr);
    if (!mTaskInfo) return;
    auto& tasks = Game::Get<TaskController>();
    for (int index = 0; index < tasks.AllTaskCount(); ++index)
        if (tasks.GetMissionTaskInfo(static_cast<size_t>(index)) == mTaskInfo) mMissionView->Reveal(index);
    const TaskTexts texts(*mTaskInfo);
    SetText("MissionNameText", texts.name);
    SetText("MissionGoal", texts.goal);
    SetText("MissionMap", texts.map);
    SetText("MissionDescText", texts.description);
    const auto& headings = Find("TypeTitle")->Children();
    for (size_t kind = 0; kind < headings.size(); ++kind)
        headings[kind]->SetActive(static_cast<int>(kind) == texts.kind);

    auto* limit = Find<engine::Text>("MissionLimit");
    StopCountDown(limit);
    limit->SetText(CommonHelper::GetTranslate(31060));
    if (mTaskInfo->mTaskState == TaskState::Unfinished && mTaskInfo->TimerTask())
        CountDownTo(limit, mTaskInfo->mTaskData->EndTime);
    ShowRewards();
    ShowButtons();
}

void TaskWndPlot::ShowRewards() {
    const ::TaskBase* task = mTaskInfo->MeetTheGrade ? mTaskInfo->mTaskBase : nullptr;
    const RewardBase* reward = task ? RewardBaseManager::instance().Find(task->rewardBaseId) : nullptr;
    if (task && !reward) Logger::LogErrorFormat("RewardBaseManager is ID:{0}", task->rewardBaseId);
    mRewardItemBoxs.Show(reward ? TaskController::GetReward(*reward) : std::vector<RewardBase::ItemData>());
}

void TaskWndPlot::ShowButtons() {
    const bool isOpen = mTaskInfo->MeetTheGrade;
    const TaskState state = mTaskInfo->mTaskState;
    SetActive("Button_Sure", isOpen && state == TaskState::NotPickUp);
    SetActive("Button_Cancel", isOpen && state == TaskState::Unfinished && !mTaskInfo->IsMainTask());
    SetActive("Button_Reward", isOpen && state == TaskState::Fulfil);
    SetActive("Button_Goto", isOpen && state == TaskState::Unfinished);
}

void TaskWndPlot::OnGiveUp() {
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(506), [this, id = mTaskInfo->TaskId] {
        const TaskInfoPtr task = Game::Get<TaskController>().OtherTasks().Find(id);
        if (!task || task->mTaskState != TaskState::Unfinished) return;  // the task changed before the player answered
        mGivenUp = id;
        Game::Get<TaskController>().ReqTaskGiveUp(id);
    });
}

// Hands the task in, and closes the window for a guide that follows: it needs the screen.
void TaskWndPlot::OnReward() {
    const TaskInfoPtr task = mTaskInfo;
    if (Game::Get<TaskController>().ReqTaskSubmit(*task, false) && task->mTaskBase->DoneGuideID > 0)
        ParentWindow()->Close();
}

void TaskWndPlot::OnGoto() {
    if (mTaskInfo->mTaskBase) JumpWndHelper::JumpWnd(mTaskInfo->mTaskBase->JumpTo.wndId.Id, ParentWindow());
}

// ---- When tasks change

void TaskWndPlot::OnTaskUpdate(const TaskEvent::TaskUpdateEvent& event) {
    constexpr int kGivenUp = 507;
    if (event.cmd->OptType == Msg::TaskOptType::Del && event.cmd->TaskId == mGivenUp) {
        const bool isHandedIn = event.mTaskInfo && event.mTaskInfo->mTaskState == TaskState::Fulfil;
        if (!isHandedIn) TipsWnd::ShowText(kGivenUp);
        mGivenUp = 0;
    }
    Refresh();
}

void TaskWndPlot::OnNewTask(const TaskEvent::NewTaskEffectEvent& event) {
    mEffects->PlayEffect(kNewTask, event.parent);
}

}  // namespace VurHotfixRunTime
