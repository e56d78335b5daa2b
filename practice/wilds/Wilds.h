#pragma once
#include "practice/Goods.h"
#include "practice/wilds/Ground.h"

namespace practice {

// A player's wilds, kept as the message that the client gets at the start. SceneCode says where the player is: at home,
// on the map, or in a fight there.
using Wilds = Msg::L2C_SearchMapStartGame;
constexpr int kStrength = 100;

Wilds& WildsOf(Player& player);  // refused while the player is not in the wilds
Msg::Block& CurrentBlock(Wilds& wilds);

// Each of these functions changes the state and tells the player.
void ClearBlock(Player& player, Msg::Block& block);
void TakeStrength(Player& player, Wilds& wilds, int strength);  // the wilds' own `Vit`; a negative number gives it back
void TellTeam(Player& player, Wilds& wilds);
Received Reward(Player& player, Msg::SMType from, const std::vector<Goods>& goods);
Received Reward(Player& player, Msg::SMType from, const Received& received);  // for goods that were given already

// TouchBlock shows what the player's block offers, on a guarded block a fight; TakeOffer takes it.
void TouchBlock(Player& player, Wilds& wilds, Msg::L2C_SearchMapTouch& reply);
void TakeOffer(Player& player, Wilds& wilds, const Msg::C2L_SearchMapTouchOption& choice);

// Begins a fight once its scene is loaded. LeaveWildFight gives it up. Both return false if there is no such fight.
bool BeginWildFight(Player& player);
bool LeaveWildFight(Player& player);

}  // namespace practice
