#include "features/tasks/TaskController.h"

#include "clock/HeartBeatController.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/remind/RemindController.h"
#include "features/tasks/TaskEvent.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/Requests.h"
#include "framework/commands/SendCommand.h"
#include "protocol/ErrorCode.h"
#include "protocol/TaskCommands.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Tasks.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/rewards/ClaimCell.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/Hub.h"

namespace VurHotfixRunTime {

namespace {

const InTown sTimeStarts{[] {
    auto& tasks = Game::Get<TaskController>();
    tasks.TimeStarts = true;
    tasks.IdleTask();
}};
const AtLogin<L2C_RspTaskListCommand, &TaskController::ReqTaskList> sTaskListAtLogin{0};
const AtLogin<L2C_RspDailyTaskRewardCommand, &TaskController::ReqDailyTaskReward> sDailyTaskRewardAtLogin{8};

const Requests::News sUpdates{Requests::kOpcode<L2C_RspTaskUpdateCommand>, "TaskId"};
// Only an opened box answers a request, not points or a box that can be opened now.
const Requests::News sBoxes{
    Requests::kOpcode<L2C_RspDailyTaskRewardUpdateCommand>, [](int, const Msg::Message& message) {
        constexpr int kOpened = 2;
        const auto& update = static_cast<const Msg::L2C_DailyTaskRewardUpdate&>(message);
        return update.Type == Msg::TaskRewardType::Rewardbox && update.Boxs && update.Boxs->State == kOpened;
    }};

constexpr int kRefreshModule = 12;
constexpr int kMostTasks = 5;  // the red dot lights if there are more tasks, and at most this many are picked up

template <class Command>
void Send(int taskId) {
    SendCommand<Command>([taskId](auto& request) { request.TaskId = taskId; });
}

bool AnyFulfilled(const TaskMap& tasks) {
    const auto all = tasks.All();
    return std::any_of(all.begin(), all.end(), [](const auto& task) { return task->mTaskState == TaskState::Fulfil; });
}

}  // namespace

struct TaskController::Replies {
    using Update = std::shared_ptr<Msg::L2C_TaskUpdate>;
    using Reward = std::shared_ptr<Msg::L2C_DailyTaskRewardUpdate>;
    static void TellReward(const Reward& update) {
        Game::EventMgr().Fire(TaskEvent::DailyTaskRewardUpdateEvent{update});
    }

    static inline const Handlers sAll{
        On<L2C_RspTaskListCommand>{[](TaskController& me, const auto& reply) { me.TakeList(reply); }},
        On<L2C_RspTaskUpdateCommand>{
            {.texts = {{Msg::ErrorCode::TaskNumLimit, 587}}},
            [](TaskController& me, const Update& update) { me.Apply(update); },
            [](TaskController& me, const Update&) {
                me.PreprocessingTask = nullptr;
                me.mHandedIn = 0;
            },
        },
        On<L2C_RspShowTaskCommand>{[](TaskController& me, const auto& reply) {
            me.SetShown(reply.ShowTaskId);
            me.IdleTask();
            me.FulfillTask();
            me.TellNewList();
        }},
        On<L2C_RspTaskWindowCommand>{
            [](TaskController&, const auto&) { Game::EventMgr().Fire(TaskEvent::TaskWindowUpdateEvent{}); }},
        // Daily tasks, with their points, boxes and items.
        On<L2C_RspDailyTaskListCommand>{[](TaskController& me, const auto& reply) {
            me.DailyTaskInfos.Clear();
            SetTaskInfo(me.DailyTaskInfos, reply.DailyTask);
            me.DailyAlert();
            me.TellNewList();
        }},
        On<L2C_RspDailyTaskRewardCommand>{[](TaskController& me, const auto& reply) {
            me.Liveness = static_cast<float>(reply.CurVal);
            me.DailyBoxes.assign(reply.Boxs.begin(), reply.Boxs.end());
            std::ranges::stable_sort(me.DailyBoxes, {}, &Msg::DailyBox::Idx);
            me.DailyAlert();
            me.TellNewList();
        }},
        On<L2C_RspDailyTaskRewardUpdateCommand>{
            [](TaskController& me, const Reward& update) {
                if (update->Type == Msg::TaskRewardType::Curval) me.Liveness = static_cast<float>(update->CurVal);
                if (update->Type == Msg::TaskRewardType::Rewardbox && update->Boxs)
                    Records::Change(me.DailyBoxes, &Msg::DailyBox::Idx, update->Boxs->Idx,
                                    [&](auto& box) { box.State = update->Boxs->State; });
                me.DailyAlert();
                TellReward(update);
            },
            [](TaskController&, const Reward& update) { TellReward(update); },
        },
        On<L2C_RspDailyTaskObtainItemCommand>{
            [](TaskController&, const auto& push) { RewardItemWnd::ShowRewards(push.Oitem); }},
    };
};

// ---- Start, reset and time limits

void TaskController::Init() {
    ControllerBase::Init();
    Game::Get<HeartBeatController>().AddHandle(kRefreshModule, [this] {  // new tasks and daily chests come at this hour
        ReqTaskList();
        ReqDailyTaskReward();
    });
    Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&TaskController::ResetCondition);
}

void TaskController::Reset() {
    ControllerBase::Reset();
    OtherTaskInfos.Clear();
    DailyTaskInfos.Clear();
    mCurrentTaskInfo = nullptr;
    DailyBoxes.clear();
    TimerTasks.clear();
    DataState = TimeStarts = false;
    SubmitTaskId = mHandedIn = mLastMain = 0;
    PreprocessingTask = nullptr;
}

// Gives up a task whose time is over, one in each frame.
void TaskController::Update(float) {
    if (!TimeStarts) return;
    const auto over = std::find_if(TimerTasks.begin(), TimerTasks.end(), [](const TaskInfoPtr& task) {
        return task->mTaskState == TaskState::Unfinished && task->TimerTask() &&
               HeartBeatController::MSecond() > task->mTaskData->EndTime;
    });
    if (over == TimerTasks.end()) return;
    const TaskInfoPtr task = *over;
    TimerTasks.erase(over);
    if (task->mTaskBase) TipsWnd::ShowText(638, engine::Format(task->mTaskBase->title2, task->mTaskBase->name));
    ReqTaskGiveUp(task->TaskId);
}

// ---- Requests

void TaskController::ReqTaskList() { SendCommand<C2L_ReqTaskListCommand>(); }
void TaskController::ReqTaskPickUp(int taskId) {
    mTaskRequests[taskId].SendAwaiting<L2C_RspTaskUpdateCommand>([taskId] { Send<C2L_ReqTaskPickUpCommand>(taskId); });
}
void TaskController::ReqTaskGiveUp(int taskId) {
    mTaskRequests[taskId].SendAwaiting<L2C_RspTaskUpdateCommand>([taskId] { Send<C2L_ReqTaskGiveUpCommand>(taskId); });
}
void TaskController::ReqTaskMark(int taskId) { Send<C2L_ReqTaskMarkCommand>(taskId); }
void TaskController::ReqTaskUpdate(int taskId) { Send<C2L_ReqTaskUpdateCommand>(taskId); }
void TaskController::ReqShowTask() { SendCommand<C2L_ReqShowTaskCommand>(); }
void TaskController::ReqDailyTaskReward() { SendCommand<C2L_ReqDailyTaskRewardCommand>(); }
void TaskController::ReqDailyTaskRewardGet(int boxIndex) {
    SendCommand<C2L_ReqDailyTaskRewardGetCommand>([boxIndex](auto& request) { request.BoxIndex = boxIndex; });
}

// ---- Lists of tasks

void TaskController::TakeList(const Msg::L2C_TaskList& list) {
    OtherTaskInfos.Clear();
    DailyTaskInfos.Clear();
    mLastMain = 0;
    SetShown(list.ShowTaskId);
    SetTaskInfo(OtherTaskInfos, list.MainTask);
    SetTaskInfo(OtherTaskInfos, list.SubTask);
    SetTaskInfo(DailyTaskInfos, list.DailyTask);
    SetTaskInfo(OtherTaskInfos, list.ItemTask);
    TaskSort();
    IdleTask();
    DailyAlert();
    FulfillTask();
    DataState = true;
    Game::Get<RemindController>().ResetOpenState();
    TellNewList();
}

// Replaces the chosen task and those with a time limit by their copies in the new list, or drops them.
void TaskController::TellNewList() {
    const auto renew = [this](TaskInfoPtr& task) {
        const TaskInfoPtr other = task ? OtherTaskInfos.Find(task->TaskId) : nullptr;
        task = other || !task ? other : DailyTaskInfos.Find(task->TaskId);
    };
    renew(mCurrentTaskInfo);
    std::ranges::for_each(TimerTasks, renew);
    std::erase(TimerTasks, nullptr);
    Game::EventMgr().Fire(TaskEvent::TaskInfoEvent{});
}

void TaskController::SetTaskInfo(TaskMap& tasks, const TaskList& list) {
    for (const auto& data : list) {
        TaskInfoPtr task = tasks.Find(data->TaskId);
        if (!task) {
            task = std::make_shared<TaskInfo>(data->TaskId);
            tasks.Set(data->TaskId, task);
        }
        task->SetData(data, false);
    }
}

void TaskController::SetShown(const std::vector<int32_t>& taskIds) {
    const auto all = OtherTaskInfos.All();
    for (auto task = all.rbegin(); task != all.rend(); ++task) {
        const bool isShown = std::find(taskIds.begin(), taskIds.end(), (*task)->TaskId) != taskIds.end();
        if (!(*task)->IsMainTask() && (*task)->mTaskState == TaskState::NotPickUp && !isShown)
            OtherTaskInfos.Remove((*task)->TaskId);
    }
    for (const int taskId : taskIds)
        if (!OtherTaskInfos.Find(taskId)) OtherTaskInfos.Set(taskId, std::make_shared<TaskInfo>(taskId));
}

void TaskController::TaskSort() {
    OtherTaskInfos.Sort([](const TaskInfoPtr& a, const TaskInfoPtr& b) {
        const auto key = [](const TaskInfo& task) {
            return std::tuple(task.mTaskType, -static_cast<int64_t>(task.mTaskState),
                              task.mTaskBase ? -task.mTaskBase->transferON : 0, task.TaskId);
        };
        return key(*a) < key(*b);
    });
}

void TaskController::DailyTaskSort() {
    DailyTaskInfos.Sort([](const TaskInfoPtr& a, const TaskInfoPtr& b) {
        return std::tuple(-static_cast<int>(a->mTaskState), a->TaskId) <
               std::tuple(-static_cast<int>(b->mTaskState), b->TaskId);
    });
}

int TaskController::HaveAccessCount() const {
    const auto all = OtherTaskInfos.All();
    return static_cast<int>(std::count_if(
        all.begin(), all.end(), [](const TaskInfoPtr& task) { return task->mTaskState != TaskState::NotPickUp; }));
}

TaskInfoPtr TaskController::CurrentTaskInfo() const {
    return mCurrentTaskInfo ? mCurrentTaskInfo : OtherTaskInfos.At(0);
}

// ---- One task changes

void TaskController::Apply(const std::shared_ptr<Msg::L2C_TaskUpdate>& reply) {
    const Msg::L2C_TaskUpdate& update = *reply;
    PreprocessingTask = nullptr;
    if (update.UpdateType == Msg::TaskUpdateType::None) return;

    const bool isDaily = update.UpdateType == Msg::TaskUpdateType::DailyTaskOne;
    TaskMap& tasks = isDaily ? DailyTaskInfos : OtherTaskInfos;
    TaskInfoPtr changed;
    switch (update.OptType) {
        case Msg::TaskOptType::Update: changed = Replace(tasks, update.TaskId, update.TaskInfo); break;
        case Msg::TaskOptType::Add: changed = Add(tasks, update.TaskId, update.TaskInfo); break;
        case Msg::TaskOptType::Del: changed = Delete(tasks, update.TaskId); break;
        default: break;
    }
    Game::EventMgr().FireNow(TaskEvent::TaskUpdateEvent{reply, changed});
    TellDone(tasks, update.TaskId);
    if (isDaily) return DailyAlert();
    IdleTask();
    FulfillTask();
}

// Fires TaskDoneEvent if the server has taken the task that was handed in: the task is gone, has turned into the next
// one, or can no longer be handed in.
void TaskController::TellDone(const TaskMap& tasks, int taskId) {
    const TaskInfoPtr left = tasks.Find(taskId);
    if (taskId != mHandedIn || (left && left->mTaskState == TaskState::Fulfil)) return;
    mHandedIn = 0;
    Game::EventMgr().Fire(TaskEvent::TaskDoneEvent{taskId});
}

// Updates a task. If it has turned into the next task, that task takes its place.
TaskInfoPtr TaskController::Replace(TaskMap& tasks, int taskId, const std::shared_ptr<Msg::TaskData>& data) {
    const TaskInfoPtr task = tasks.Find(taskId);
    if (!task) return nullptr;
    task->SetData(data, false);
    if (!data || data->TaskId == taskId) return task;
    tasks.Remove(taskId);
    if (tasks.Find(data->TaskId)) Logger::LogErrorFormat("{0}更换为已有任务{1} 直接替换", taskId, data->TaskId);
    tasks.Set(data->TaskId, task);
    return task;
}

TaskInfoPtr TaskController::Add(TaskMap& tasks, int taskId, const std::shared_ptr<Msg::TaskData>& data) {
    TaskInfoPtr task = tasks.Find(taskId);
    if (!task) {
        if (!data) return nullptr;
        task = std::make_shared<TaskInfo>(data->TaskId);
        tasks.Set(data->TaskId, task);
    }
    task->SetData(data, true);
    mCurrentTaskInfo = task;
    AddTimerTask(true, task);
    return task;
}

// Removes a task that was handed in; puts one that was given up on offer again.
TaskInfoPtr TaskController::Delete(TaskMap& tasks, int taskId) {
    const TaskInfoPtr task = tasks.Find(taskId);
    if (!task) return nullptr;
    mCurrentTaskInfo = nullptr;
    AddTimerTask(false, task);
    if (task->mTaskState == TaskState::Fulfil) {
        tasks.Remove(taskId);
        if (task->IsMainTask()) mLastMain = taskId;
    } else {
        task->SetData(nullptr, false);
    }
    return task;
}

void TaskController::AddTimerTask(bool add, const TaskInfoPtr& task) {
    std::erase(TimerTasks, task);
    if (add && task->TimerTask()) TimerTasks.push_back(task);
}

// ---- Red dots

// Lights the red dot for tasks on offer; opening the task window clears the dot.
void TaskController::IdleTask() {
    if (AllTaskCount() > kMostTasks && HaveAccessCount() <= kMostTasks)
        Game::Get<RemindController>().OpenSign(Build_Bubble::Task, Build_Child::Subset_0, Overlay::Once);
}

void TaskController::FulfillTask() {
    Game::Get<RemindController>().SetSign(AnyFulfilled(OtherTaskInfos), Build_Bubble::Task, Build_Child::Subset_0,
                                          Overlay::Second);
}

void TaskController::DailyAlert() {
    const bool isBoxReady =
        std::ranges::any_of(DailyBoxes, [](const auto& box) { return EClaim{box->State} == EClaim::Ready; });
    Game::Get<RemindController>().SetSign(isBoxReady || AnyFulfilled(DailyTaskInfos), Build_Bubble::Dailytask,
                                          Build_Child::Subset_0);
}

// ---- The main line of tasks

TaskInfoPtr TaskController::MainTask() const {
    const auto all = OtherTaskInfos.All();  // the main task may have come to the end of the list
    const auto main = std::ranges::find_if(all, &TaskInfo::IsMainTask);
    return main == all.end() ? nullptr : *main;
}

bool TaskController::Fulfill(int taskId) const {
    if (!DataState) return false;
    const TaskInfoPtr main = MainTask();
    if (!main) return !mLastMain || taskId <= mLastMain;  // no main task: the player has finished the main line
    return (PreprocessingTask && PreprocessingTask->id == taskId) || taskId < main->TaskId;
}

int TaskController::Task_BattleId() const {
    const TaskInfoPtr main = MainTask();
    return main && main->mTaskState != TaskState::Fulfil && main->mTaskBase ? main->mTaskBase->target : 0;
}

bool TaskController::AsksForLesson() const {
    const TaskInfoPtr main = MainTask();
    return main && main->mTaskState != TaskState::Fulfil && main->mTaskBase && main->mTaskBase->autoFinish == 1;
}

bool TaskController::CheckBattleTask(int battleId) const { return battleId != 0 && Task_BattleId() == battleId; }

// Checks the main task's level before the windows hear of the new level.
void TaskController::ResetCondition() {
    if (const TaskInfoPtr main = MainTask()) main->Condition();
}

}  // namespace VurHotfixRunTime
