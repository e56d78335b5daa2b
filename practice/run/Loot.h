#pragma once
#include "practice/Goods.h"
#include "practice/fight/Fight.h"

struct BattleBase;

namespace Msg {
struct MembersSettleInfo;
}

// The supplies and the loot of a run. They lie in the pack, and in the carriage when the pack is full.
namespace practice {

// Packs the battle's supplies, as far as there is room. What an earlier run left on the carriage is gone.
void PackSupplies(Player& player, const BattleBase& battle);
// Gives goods that were found on the way: money and experience at once, items into the pack or the carriage.
Received Load(Player& player, const std::vector<Goods>& goods);
// Tells the player of gems, maps and counted items, which need no sorting. Returns the other goods, which the
// settlement lists.
Received TellSpecialLoot(Player& player, Received earned);
// Moves the best items from the carriage into the pack, for a player who doesn't sort them himself.
void PackBestLoot(Player& player);
// At home, moves all items but dishes into the main bag, or sends them by letter. What lies on the carriage is lost.
void Unload(Player& player);

// Returns how each member of the team fared, with the experience that it has gained.
std::vector<std::shared_ptr<Msg::MembersSettleInfo>> Members(Player& player, const Fight::Side& team, int experience);
// Returns how much experience is among the goods.
int ExperienceIn(const Received& received);

}  // namespace practice
