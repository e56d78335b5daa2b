#pragma once
#include "practice/run/Run.h"

// Module 48: the abyss. Its runs are dungeon runs; here is what they have besides.
namespace practice {

bool IsAbyss(const BattleBase& battle);
// Whether he may still enter this floor today.
bool HasEntry(Player& player, int floor);

// A boss has fallen: the team enters his ranking, and rolls for what he leaves behind.
void ShareOut(Run& run, const Msg::MapObjectData& boss);

}  // namespace practice
