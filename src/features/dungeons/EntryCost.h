#pragma once
#include "standard.h"

struct BattleBase;

namespace VurHotfixRunTime {

// Calls then() when the player has this many of an item. If he lacks stamina, he is offered a cup of tea; other things
// he can buy; afterwards then() is called.
void WithEntryCost(int itemId, int64_t needed, const std::function<void()>& then);
// Calls then() when the player has all that a battle costs. A player in a team is told that he cannot set out alone.
void WithEntryCost(const BattleBase& battle, const std::function<void()>& then);

}  // namespace VurHotfixRunTime
