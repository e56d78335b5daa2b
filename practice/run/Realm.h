#pragma once
#include "practice/run/Run.h"

// Mystery realms: the party climbs floor by floor, until it has cleared a phase, falls or goes home.
namespace practice {

// Returns the floor that the player climbs next in a realm, null after the last one; returns other battles unchanged.
const BattleBase* FloorOf(Player& player, const BattleBase* battle);
// Notes which realm and floor a new run climbs.
void EnterRealm(Run& run);
// Gives the reward for a cleared floor. Returns true if the party goes on to the next floor.
bool ClimbRealm(Run& run);
void SettleRealm(Player& player, Run& run);

}  // namespace practice
