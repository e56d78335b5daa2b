#pragma once
#include "practice/Session.h"

struct TaskBase;

namespace practice {

// What a task asks for: TaskBase::type. Whoever answers the request for such a deed counts it.
enum class Deed {
    Win = 1,  // the battle that the task names
    Explore,
    HandIn,
    Rest,
    Hire,
    Befriend,
    FeedPet,
    Strengthen,
    Train,
    Duel,
    Harvest,
    Reclaim,
    Listen,
    Challenge,
    Climb,
    Donate,
    Dispatch,
};
void Progress(Session& session, Deed deed);

// A step in every open task of which this is true; the last one fulfils it.
void Progress(Session& session, const std::function<bool(const TaskBase&)>& which, int steps = 1);

// A character that rises sees new tasks.
void OfferTasks(Session& session, int before, int level);

}  // namespace practice
