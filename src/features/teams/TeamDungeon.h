#pragma once
#include "standard.h"

struct BattleBase;

namespace Msg {
struct TeamTreasureData;
}

// What teams set out for, wherever they are offered: in the hall, in chat, by an invitation.
namespace VurHotfixRunTime {

// Whether the player may join a team for this battle: he has come so far and holds its price. Tells him why not.
bool MayJoin(int battleId);
// The price alone; the text names what is missing with {0}.
bool HoldsPrice(const ::BattleBase& battle, int textId);

// The battle's name; a treasure map's with its level and kind, in the colour of its quality.
std::string DungeonTitle(const ::BattleBase& battle, const std::shared_ptr<Msg::TeamTreasureData>& treasure);

}  // namespace VurHotfixRunTime
