#pragma once
#include "features/tasks/TaskInfo.h"

struct ChooseBase;

namespace engine {
class Node;
}

namespace Msg {
struct L2C_DailyTaskRewardUpdate;
struct L2C_TaskUpdate;
}  // namespace Msg

namespace VurHotfixRunTime {

// Occasions on which somebody speaks for a task.
enum class TalkType { Direct = 0, Triggered = 1, EncounterMonster = 2, TaskFinish = 3 };

// Events of tasks.
namespace TaskEvent {

struct TaskInfoEvent {};  // a list was received: of all tasks, of those on offer, or of the day's tasks or chests

// The server has taken a task that the player handed in.
struct TaskDoneEvent {
    int TaskID;
};

struct TaskUpdateEvent {
    std::shared_ptr<Msg::L2C_TaskUpdate> cmd;
    TaskInfoPtr mTaskInfo;  // the changed task, or null
};

struct TaskWindowUpdateEvent {};

struct DailyTaskRewardUpdateEvent {  // also fired for refusals
    std::shared_ptr<Msg::L2C_DailyTaskRewardUpdate> cmd;
};

struct TaskTalkEvent {
    VurHotfixRunTime::TalkType TalkType{};
    const ::TaskBase* TaskBase = nullptr;
    const ::ChooseBase* ChooseBase = nullptr;
    std::function<void()> Invoking;
    int TalkID = 0;
};

struct TalkEndEvent {};
struct BeginDialogueEvent {};

struct TaskClickEvent {
    int TaskIndex, TaskId;
};

struct NewTaskEffectEvent {
    engine::Node* parent;
};

struct FSMcomplete {};  // a scene is ready, and its procedure was entered
struct GuideSkipEvent {
    int ActionGuideType;
};

}  // namespace TaskEvent

}  // namespace VurHotfixRunTime
