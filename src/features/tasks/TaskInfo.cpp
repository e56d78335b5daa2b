#include "features/tasks/TaskInfo.h"

#include "features/character/CharacterDataController.h"
#include "framework/Game.h"
#include "protocol/Task.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Tasks.h"

namespace VurHotfixRunTime {

TaskInfo::TaskInfo(int taskId) : TaskId(taskId), mTaskBase(TaskBaseManager::instance().Find(taskId)) {
    if (!mTaskBase) {
        Logger::LogErrorFormat("TaskBaseManager is null ID:{0}", taskId);
        return;
    }
    mTaskState = TaskState::NotPickUp;
    mTaskType = static_cast<TaskType>(mTaskBase->tag);
}

void TaskInfo::SetData(std::shared_ptr<Msg::TaskData> data, bool isNew) {
    mTaskData = std::move(data);
    mNewtask = isNew;
    constexpr int kRewardTaken = 2;
    mTaskState = !mTaskData || mTaskData->State == kRewardTaken ? TaskState::NotPickUp
                                                                : static_cast<TaskState>(mTaskData->State);
    if (!mTaskData) return;
    TaskId = mTaskData->TaskId;
    mTaskBase = TaskBaseManager::instance().Find(TaskId);
    if (!mTaskBase) return;
    mTaskType = static_cast<TaskType>(mTaskBase->tag);
    Condition();
}

void TaskInfo::Condition() {
    if (IsMainTask() && mTaskBase)
        MeetTheGrade = Game::Get<CharacterDataController>().Level() >= mTaskBase->recommendedLv;
}

bool TaskInfo::TimerTask() const { return mTaskData && mTaskData->EndTime > 0; }

}  // namespace VurHotfixRunTime
