#pragma once

namespace VurHotfixRunTime::TaskEvent {

// The player handed a task in: told by the windows that show its reward.
struct TaskDoneEvent {
    int TaskID;
};

}  // namespace VurHotfixRunTime::TaskEvent
