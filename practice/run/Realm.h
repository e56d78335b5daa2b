#pragma once
#include "practice/run/Run.h"

// Mystery realms: floor by floor, until a phase is through, the party falls or goes home.
namespace practice {

// Returns the floor of a realm that the player has come to, null when none is left; returns other battles as they are.
const BattleBase* FloorOf(Player& player, const BattleBase* battle);
// Makes a run that sets out for a floor climb the floor's realm.
void EnterRealm(Run& run);
// Gives the reward for a cleared floor. True when the party then stands on the next one.
bool Climb(Run& run);
void SettleRealm(Player& player, Run& run);

}  // namespace practice
