#pragma once
#include "practice/run/Run.h"

// Mystery realms: floor by floor, until a phase is through, the party falls or goes home.
namespace practice {

// Of a realm the floor that the player has come to, null when there is none left; other battles are what they are.
const BattleBase* FloorOf(Player& player, const BattleBase* battle);
// A run that sets out for a floor climbs its realm.
void EnterRealm(Run& run);
// The floor is cleared and has brought its reward. True when the party stands on the next one.
bool Climb(Run& run);
void SettleRealm(Player& player, Run& run);

}  // namespace practice
