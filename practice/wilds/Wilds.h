#pragma once
#include "practice/Goods.h"
#include "practice/wilds/Ground.h"

namespace practice {

// A player's wilds: what the client is sent at the start is what is kept. Where he is stands in SceneCode: at home, on
// the map, or in a fight there.
using Wilds = Msg::L2C_SearchMapStartGame;
constexpr int kStrength = 100;

Wilds& WildsOf(Player& player);  // of today; refused while he is not there
Msg::Block& Here(Wilds& wilds);

// Each changes the state and tells the player.
void Clear(Player& player, Msg::Block& block);
void Tire(Player& player, Wilds& wilds, int strength);  // less than nothing gives some back
void TellTeam(Player& player, Wilds& wilds);
Received Reward(Player& player, Msg::SMType from, const std::vector<Goods>& goods);
Received Reward(Player& player, Msg::SMType from, const Received& received);  // what he has got already

// What the block where he stands offers him. Of a guarded one: a fight.
void Touch(Player& player, Wilds& wilds, Msg::L2C_SearchMapTouch& reply);
void Choose(Player& player, Wilds& wilds, const Msg::C2L_SearchMapTouchOption& choice);

// The scene of a fight stands, or he gives up; false when he is not in the wilds.
bool BeginWildFight(Player& player);
bool LeaveWildFight(Player& player);

}  // namespace practice
