#pragma once
#include "practice/Player.h"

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
    Wear,
};
void Progress(Player& player, Deed deed);
// It counts for the achievements, too; by Chapters.cpp. And in the first week; by FirstWeek.cpp, which also sees what the
// player has become.
void Achieve(Player& player, Deed deed);
void CountForFirstWeek(Player& player, std::optional<Deed> deed = {});

// A step in every open task of which this is true; the last one fulfils it.
void Progress(Player& player, const std::function<bool(const TaskBase&)>& which, int steps = 1);

// A character that rises sees new tasks.
void OfferTasks(Player& player, int before, int level);

}  // namespace practice
