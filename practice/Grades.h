#pragma once
#include "practice/Player.h"

namespace Msg {
struct UnitAttr;
}

namespace practice {

// What a character learns at the highest level of his life.
void GainGrades(Player& player, int64_t experience);
// What his grades and the points spent on them make of him.
void AddGrades(Msg::UnitAttr& sum, const Msg::UnitAttr& own, Player& player);

}  // namespace practice
