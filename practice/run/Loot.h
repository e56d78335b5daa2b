#pragma once
#include "practice/Goods.h"
#include "practice/fight/Fight.h"

struct BattleBase;

namespace Msg {
struct MembersSettleInfo;
}

// What goes along on a run and what comes home: it lies in the pack, and in the carriage when that is full.
namespace practice {

// The battle's supplies, as far as there is room for them. What an earlier run left behind is gone.
void Provide(Player& player, const BattleBase& battle);
// Found on the way: money and experience count at once, things are loaded.
Received Load(Player& player, const std::vector<Goods>& goods);
// What the settlement lists. Special finds, which the player need not sort, are told apart from it.
Received Listed(Player& player, Received earned);
// The pack takes the best of what lies on the carriage; who leaves after a settlement has sorted it himself.
void Gather(Player& player);
// At home: all but the food goes into the main bag, or is sent after him. What is still in the carriage stays behind.
void Unload(Player& player);

// How everybody fared, the player's character with the experience that it has gained.
std::vector<std::shared_ptr<Msg::MembersSettleInfo>> Members(Player& player, const Fight::Side& team, int experience);
// The experience among what was received.
int ExperienceIn(const Received& received);

}  // namespace practice
