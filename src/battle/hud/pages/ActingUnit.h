#pragma once
#include "standard.h"

namespace Msg {
struct BattleUnitData;
struct UnitAttr;
}  // namespace Msg

// Whom the pages of a run and its fights show.
namespace VurHotfixRunTime {

// Who is to act in the fight, else the player's own character; none before a run began.
std::shared_ptr<const Msg::BattleUnitData> ActingUnit();
// How it fares as the player sees it: a round changes its figure blow by blow, its record only at the end.
Msg::UnitAttr AttributesOf(const Msg::BattleUnitData& unit);

}  // namespace VurHotfixRunTime
