#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

class TaskInfo;

// What windows write about a task. A main task whose level the character has not reached keeps its secret.
struct TaskTexts {
    explicit TaskTexts(const TaskInfo& task);
    std::string title, name, goal, map, description;
    int kind = 0;  // which heading fits it
};

}  // namespace VurHotfixRunTime
