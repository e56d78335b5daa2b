#pragma once
#include "standard.h"

struct BattleBase;

namespace VurHotfixRunTime {

// Goes on when the player has this many of an item. Who lacks stamina is helped to a cup of tea, other things can be
// bought, and it goes on then.
void WithEntryCost(int itemId, int64_t needed, const std::function<void()>& then);
// The same for all that a battle costs. Who is in a team hears that he cannot set out alone.
void WithEntryCost(const BattleBase& battle, const std::function<void()>& then);

}  // namespace VurHotfixRunTime
