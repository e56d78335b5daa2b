#pragma once
#include "standard.h"

struct BattleBase;

namespace VurHotfixRunTime {

// Calls then() once the player has this many of an item. If he lacks stamina, he is offered tea, which restores it;
// other items that he lacks are offered for sale.
void WithEntryCost(int itemId, int64_t needed, const std::function<void()>& then);
// Calls then() if the player has all that a battle costs. A player in a team is told that he cannot set out alone.
void WithEntryCost(const BattleBase& battle, const std::function<void()>& then);

}  // namespace VurHotfixRunTime
