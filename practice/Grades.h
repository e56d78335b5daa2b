#pragma once
#include "practice/Player.h"

namespace Msg {
struct UnitAttr;
}

namespace practice {

// Turns experience into grades, for a character at the highest level of his life.
void GainGrades(Player& player, int64_t experience);
// Adds the attributes that come from the player's grades, and from the points that he has spent on them.
void AddGrades(Msg::UnitAttr& sum, const Msg::UnitAttr& own, Player& player);

}  // namespace practice
