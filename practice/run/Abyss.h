#pragma once
#include "practice/run/Run.h"

// Module 48: the abyss. Its runs are dungeon runs, with limited entries, rankings and a roll for each boss's goods.
namespace practice {

bool IsAbyss(const BattleBase& battle);
// Says whether the player may still enter this floor today.
bool HasEntry(Player& player, int floor);

// Enters the team into a fallen boss's ranking, and begins the roll for the goods that he has dropped.
void SettleBoss(Run& run, const Msg::MapObjectData& boss);

}  // namespace practice
