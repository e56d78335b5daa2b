#pragma once
#include "practice/Player.h"

namespace Msg {
struct UnitAttr;
}

namespace practice {

// Turns experience into grades, at the highest level of a life.
void GainGrades(Player& player, int64_t experience);
// Adds what the player's grades and the points spent on attributes give.
void AddGrades(Msg::UnitAttr& sum, const Msg::UnitAttr& own, Player& player);

}  // namespace practice
