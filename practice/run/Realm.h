#pragma once
#include "practice/run/Run.h"

// Mystery realms: the party climbs floor by floor, until it has cleared a phase, falls or goes home.
namespace practice {

// Returns the floor of a realm that the player climbs next, null after the last one. Returns other battles as they are.
const BattleBase* FloorOf(Player& player, const BattleBase* battle);
// Makes a run that sets out for a floor climb the floor's realm.
void EnterRealm(Run& run);
// Gives the reward for a cleared floor. Returns true if the party goes on to the next floor.
bool Climb(Run& run);
void SettleRealm(Player& player, Run& run);

}  // namespace practice
