#pragma once
#include "practice/Goods.h"

struct BattleBase;

namespace practice {

// Takes a tax out of the copper that the player has earned in the battle, for the guild that holds its chapter, and
// tells him of it. That guild's own members pay none.
void PayTax(Player& player, const BattleBase& battle, std::vector<Goods>& earned);

}  // namespace practice
