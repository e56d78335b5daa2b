#pragma once
#include "practice/Player.h"

struct BattleBase;

// Module 32: bosses that a bell calls. Their fights are dungeon runs.
namespace practice {

bool IsCalledBoss(const BattleBase& battle);
// Whether he may still fight one today.
bool HasBossFight(Player& player);

}  // namespace practice
