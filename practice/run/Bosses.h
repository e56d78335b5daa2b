#pragma once
#include "practice/Player.h"

struct BattleBase;

// Module 32: bosses that players call with an item, the bell. Their fights are dungeon runs.
namespace practice {

bool IsCalledBoss(const BattleBase& battle);
// Says whether the player may still fight a called boss today.
bool HasBossFight(Player& player);

}  // namespace practice
