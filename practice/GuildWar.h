#pragma once
#include "practice/Goods.h"

struct BattleBase;

namespace practice {

// The guild that holds the battle's chapter takes its share of the copper that somebody else earns there, and the
// player hears of it.
void PayTax(Player& player, const BattleBase& battle, std::vector<Goods>& earned);

}  // namespace practice
