#pragma once
#include "standard.h"

struct BattleBase;

namespace Msg {
struct TeamTreasureData;
}

// The battles for which teams set out, as the hall, the chat and invitations offer them.
namespace VurHotfixRunTime {

// Returns whether the player may join a team for this battle: he has reached it and holds its price. Tells him why not.
bool CheckEntry(int battleId);
// Returns whether the player holds the battle's price. If not, shows him the text, with what he lacks in place of {0}.
bool CheckPrice(const ::BattleBase& battle, int textId);

std::string TreasureTitle(const Msg::TeamTreasureData& treasure, const std::string& battle);
// Returns the battle's name; a treasure map's with its level and kind, in the colour of its quality.
std::string DungeonTitle(const ::BattleBase& battle, const std::shared_ptr<Msg::TeamTreasureData>& treasure);

}  // namespace VurHotfixRunTime
