#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

class TaskInfo;

// The texts that windows show for a task. For a main task above the character's level, they are placeholders.
struct TaskTexts {
    explicit TaskTexts(const TaskInfo& task);
    std::string title, name, goal, map, description;
    int kind = 0;  // which of the windows' headings fits the task
};

}  // namespace VurHotfixRunTime
