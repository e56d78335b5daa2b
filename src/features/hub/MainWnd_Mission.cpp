#include "features/hub/MainWnd_Mission.h"

#include "battle/fight/FightingController.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "battle/run/RunAim.h"
#include "engine/RectTransform.h"
#include "engine/Tween.h"
#include "engine/system/Input.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/tasks/TaskController.h"
#include "features/tasks/TaskEvent.h"
#include "features/tasks/TaskTexts.h"
#include "features/teams/TeamController.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/PVE.h"
#include "protocol/Task.h"
#include "tables/catalogue/Tasks.h"
#include "ui/Window.h"
#include "ui/shared/JumpWndHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<MainWnd_Mission, WindowBase>();

namespace {
constexpr int kDoneFrame = 12, kFrame = 13;  // ids of effects
constexpr float kLowerInFights = -166;       // y in a dungeon, below the map
}  // namespace

void MainWnd_Mission::InitData(bool isMainWnd, Move moveAction) {
    IsMainWnd = isMainWnd;
    MoveAction = std::move(moveAction);
}

void MainWnd_Mission::AfterInit() {
    mRT = Find("RT");
    mDir = Find("Dir");
    mFinish = Find("Finish");
    engine::Node* rows = Find("Content");
    mMissionGridTool = UIGridTool(rows, Find("MissionInfo"));
    InitialPosX = -Find("Click")->Rect()->AnchoredPosition().x;
    RegisterEventClick("Click", [this] { Slide(!mIsShow, 0.5f); });
    mEffects = AddComponent<WndPlayEffectComponent>();
}

void MainWnd_Mission::AfterShow() {
    Game::Get<TaskController>().CanOperate = IsMainWnd;
    mRT->Rect()->SetAnchoredPosition({mRT->Rect()->AnchoredPosition().x, IsMainWnd ? 0 : kLowerInFights});
    Slide(IsMainWnd, 0.1f);
    RefreshTask();
    Listen<TaskEvent::TaskWindowUpdateEvent>(&MainWnd_Mission::OnTasks);
    Listen<TaskEvent::TaskInfoEvent>(&MainWnd_Mission::OnTasks);
    Listen<TaskEvent::TaskUpdateEvent>(&MainWnd_Mission::OnTaskUpdate);
    Listen<CharacterDataCtrlEvents::LevelChangedEvent>(&MainWnd_Mission::OnTasks);
    if (!IsMainWnd) Listen<PveBattleCtrlEvents::SrvNotifyUpdateInstanceInfoEvent>(&MainWnd_Mission::OnRunTask);
}

void MainWnd_Mission::BeforeClose() {
    Slide(false, 0.1f);
    MoveAction = {};
    IsMainWnd = false;
    Game::Get<TaskController>().CanOperate = true;
}

void MainWnd_Mission::Slide(bool isShown, float time) {
    mIsShow = isShown;
    engine::MoveAnchored(mRT, {isShown ? 0 : InitialPosX, mRT->Rect()->AnchoredPosition().y}, time).SetRealTime();
    mDir->SetLocalScale({isShown ? 1.0f : -1.0f, 1, 1});
    SetActive(mFinish, !isShown && UnFinish);
    if (MoveAction) MoveAction(isShown, time, InitialPosX);
}

// Refreshes the rows only while no finger is down: a row that changes under a finger would lose the press, or give it
// to another task.
void MainWnd_Mission::Update(float) {
    if (mHasNews && !engine::Input::PointerHeld()) RefreshTask();
}

// Shows the tasks that were picked up and that the tables know; tasks on offer stand on the notice board.
void MainWnd_Mission::RefreshTask() {
    mHasNews = false;
    auto& tasks = Game::Get<TaskController>();
    tasks.TaskSort();
    std::vector<TaskInfoPtr> shown = tasks.OtherTasks().All();
    std::erase_if(shown, [](const auto& task) { return task->mTaskState == TaskState::NotPickUp || !task->mTaskBase; });
    UnFinish = std::ranges::any_of(shown, [](const auto& task) { return task->mTaskState == TaskState::Fulfil; });
    mMissionGridTool.Fill(shown, [this](engine::Node* row, const TaskInfoPtr& task, int) { ShowRow(row, task); });
    SetActive(mFinish, !mIsShow && UnFinish);
}

void MainWnd_Mission::ShowRow(engine::Node* row, const TaskInfoPtr& task) {
    const TaskTexts texts(*task);
    SetText("MissionName", texts.title, row);
    SetText("MissionGoal", texts.goal, row);
    const bool isDone = task->mTaskState == TaskState::Fulfil;
    engine::Node *go = Find("Goto", row), *reward = Find("Reward", row);
    const bool isOffered = IsMainWnd && task->MeetTheGrade;
    SetActive(go, isOffered && !isDone);
    SetActive(reward, isOffered && isDone);
    if (isOffered) mEffects->PlayEffect(isDone ? kDoneFrame : kFrame, isDone ? reward : go);
    RegisterEventClick(go, [this, task] { Go(*task); });
    RegisterEventClick(reward, [task] { Game::Get<TaskController>().ReqTaskSubmit(*task, false); });
}

void MainWnd_Mission::Go(const TaskInfo& task) const {
    if (Game::Get<TeamController>().CheckAlone() && task.mTaskBase)
        JumpWndHelper::JumpWnd(task.mTaskBase->JumpTo.wndId.Id);
}

void MainWnd_Mission::OnTaskUpdate(const TaskEvent::TaskUpdateEvent& event) {
    if (event.cmd->UpdateType == Msg::TaskUpdateType::DailyTaskOne) return;
    OnTasks();
    if (IsMainWnd || event.cmd->OptType != Msg::TaskOptType::Update) return;
    if (!event.mTaskInfo || !event.mTaskInfo->mTaskBase) return;
    const TaskTexts texts(*event.mTaskInfo);
    TellAfterFight(event.mTaskInfo->TaskId, texts.title + " " + texts.goal);
}

// Tells the player how far he has come with the run's aim.
void MainWnd_Mission::OnRunTask(const PveBattleCtrlEvents::SrvNotifyUpdateInstanceInfoEvent& event) {
    using enum Msg::L2C_NoticeInstanceInfo::Types::InstanceInfoType;
    const auto aim = event.Data->InfoType == Task ? RunAim::Now() : std::nullopt;
    if (!aim || aim->text.empty()) return;
    const int number = -Game::Get<PveBattleController>().BattleID();  // a number that no task has
    TellAfterFight(number, aim->title + ":" + aim->text);
}

void MainWnd_Mission::TellAfterFight(int task, std::string tip) {
    mTips[task] = std::move(tip);
    Game::Get<FightingController>().AfterFight([this, task] {
        if (const auto latest = mTips.extract(task)) TipsWnd::ShowTips(latest.mapped());
    });
}

}  // namespace VurHotfixRunTime
