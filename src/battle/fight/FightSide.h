#pragma once
#include "battle/fight/FightState.h"

namespace VurHotfixRunTime {

class UnitGroup;

// Brings a side in the scene to the fight's state: who stands there and where, health, buffs.
void ShowSide(UnitGroup& group, const FightState::Units& units);

}  // namespace VurHotfixRunTime
