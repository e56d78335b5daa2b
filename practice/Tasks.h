#pragma once
#include "practice/Session.h"

struct TaskBase;

namespace practice {

// A step in every open task of which this is true; the last one fulfils it.
void Progress(Session& session, const std::function<bool(const TaskBase&)>& which, int steps = 1);

}  // namespace practice
