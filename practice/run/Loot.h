#pragma once
#include "practice/Goods.h"
#include "practice/fight/Fight.h"

struct BattleBase;

namespace Msg {
struct MembersSettleInfo;
}

// What goes along on a run and what comes home: it lies in the pack, and in the carriage when that is full.
namespace practice {

// Packs the battle's supplies, as far as there is room. What an earlier run left on the carriage is gone.
void Provide(Player& player, const BattleBase& battle);
// Gives what was found on the way: money and experience count at once, things are loaded.
Received Load(Player& player, const std::vector<Goods>& goods);
// Returns what the settlement lists. Gems, maps and counted items, which need no sorting, are told apart from it.
Received Listed(Player& player, Received earned);
// Moves the best things from the carriage into the pack, for a player who doesn't sort them himself.
void Gather(Player& player);
// Moves all but the dishes into the main bag, at home, or sends them by letter. What is still on the carriage is lost.
void Unload(Player& player);

// Returns how each member of the team fared, with the experience that it has gained.
std::vector<std::shared_ptr<Msg::MembersSettleInfo>> Members(Player& player, const Fight::Side& team, int experience);
// The experience among what was received.
int ExperienceIn(const Received& received);

}  // namespace practice
