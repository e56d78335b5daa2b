#pragma once
#include "standard.h"

struct TaskBase;

namespace Msg {
struct TaskData;
}

namespace VurHotfixRunTime {

enum class TaskType { MainTask = 1, SubTask = 2, DailyTask = 3, PropsTask = 4 };

enum class TaskState {
    NotPickUp = -1,  // on offer; for a daily task: the reward is taken
    Unfinished = 0,
    Fulfil = 1,  // can be handed in
};

// One task that the client knows, with what the server last told about it.
class TaskInfo {
public:
    explicit TaskInfo(int taskId);

    // Takes over the server's data. Null: the task is on offer again.
    void SetData(std::shared_ptr<Msg::TaskData> data, bool isNew);
    // Checks the level: a main task above the character's level shows a placeholder.
    void Condition();
    bool TimerTask() const;
    bool IsMainTask() const { return mTaskType == TaskType::MainTask; }

    int TaskId;
    TaskType mTaskType{};
    TaskState mTaskState{};
    const ::TaskBase* mTaskBase = nullptr;  // null if the table lacks the task
    std::shared_ptr<Msg::TaskData> mTaskData;
    bool mNewtask = false;  // the task's row has not played its entrance yet
    bool MeetTheGrade = true;
};

using TaskInfoPtr = std::shared_ptr<TaskInfo>;

}  // namespace VurHotfixRunTime
