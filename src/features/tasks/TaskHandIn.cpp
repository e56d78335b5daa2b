// Hands in finished tasks: checks what the task asks for, lets its actor speak, shows the reward, and submits the task
// when the player confirms.
#include "features/character/CharacterDataController.h"
#include "features/inventory/BagController.h"
#include "features/tasks/TaskController.h"
#include "features/tasks/TaskEvent.h"
#include "features/tasks/TaskRewardItemWnd.h"
#include "framework/Game.h"
#include "framework/commands/SendCommand.h"
#include "protocol/TaskCommands.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Tasks.h"
#include "ui/framework/WindowsManager.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kHandInItems = 3;

const Provides sGetTaskBase(Features::GetTaskBase, [] { return Game::Get<TaskController>().GetTaskBase(); });
const Provides sTaskSubmit(Features::TaskSubmit,
                           [](const ::TaskBase* task) { Game::Get<TaskController>().TaskSubmit(task); });

}  // namespace

bool TaskController::ReqTaskSubmit(const TaskInfo& info, bool oldInterface) {
    if (!info.mTaskBase) return false;
    const ::TaskBase& task = *info.mTaskBase;
    if (!Check(task)) return false;
    const auto& talks = task.npc.talk;
    const bool isTold = std::any_of(talks.begin(), talks.end(), [](const auto& talk) {
        return talk.type == static_cast<int>(TalkType::TaskFinish);
    });
    if (isTold)  // the reward is shown when the talk is over
        Game::EventMgr().Fire(TaskEvent::TaskTalkEvent{.TalkType = TalkType::TaskFinish, .TaskBase = &task});
    else
        ReqTaskSubmit(task, oldInterface);
    return true;
}

bool TaskController::Check(const ::TaskBase& task) {
    if (task.type != kHandInItems) return true;
    for (const int itemId : task.param.Id) {
        if (Game::Get<BagController>().GetArticleNum(itemId) >= task.num) continue;
        ReqTaskUpdate(task.id);
        return false;
    }
    return true;
}

void TaskController::ReqTaskSubmit(const ::TaskBase& task, bool oldInterface) {
    SubmitTaskId = task.id;
    const RewardBase* reward = RewardBaseManager::instance().Find(task.rewardBaseId);
    if (!reward) return Logger::LogErrorFormat("RewardBase is null ID:{0}", task.rewardBaseId);
    if (oldInterface)
        RewardItemWnd::ShowRewards(GetReward(*reward));
    else
        Game::WindowsMgr().ShowWindow<TaskRewardItemWnd>(GetReward(*reward));
}

void TaskController::TaskSubmit(const ::TaskBase* task) {
    if (!task) return;
    mTaskRequests[task->id].SendAwaiting<L2C_RspTaskUpdateCommand>([this, task] {
        PreprocessingTask = task;
        mHandedIn = task->id;
        SendCommand<C2L_ReqTaskSubmitCommand>([task](auto& request) { request.TaskId = task->id; });
    });
}

const ::TaskBase* TaskController::GetTaskBase() {
    return TaskBaseManager::instance().Find(std::exchange(SubmitTaskId, 0));
}

std::vector<RewardBase::ItemData> TaskController::GetReward(const RewardBase& reward) {
    std::vector<RewardBase::ItemData> items = reward.CommonItems.data;
    if (const auto* own = reward.OfClass(Game::Get<CharacterDataController>().UnitID()))
        items.insert(items.end(), own->data.begin(), own->data.end());
    return items;
}

void TaskController::AutoTask() {
    AutoTaskInfos.clear();
    for (const TaskInfoPtr& task : OtherTaskInfos.All())
        if (task->mTaskState == TaskState::Fulfil) AutoTaskInfos.push_back(task);
    std::ranges::sort(AutoTaskInfos, {}, [](const TaskInfoPtr& task) { return task->TaskId; });
    StartSubmit();
}

bool TaskController::StartSubmit() {
    while (!AutoTaskInfos.empty()) {
        const TaskInfoPtr task = AutoTaskInfos.front();
        AutoTaskInfos.pop_front();
        if (ReqTaskSubmit(*task, false)) return true;
    }
    return false;
}

}  // namespace VurHotfixRunTime
