#pragma once
#include "battle/fight/FightState.h"

namespace VurHotfixRunTime {

class UnitGroup;

// Makes a side in the scene what it is in the fight's state: who stands there and where, health, buffs.
void ShowSide(UnitGroup& group, const FightState::Units& units);

}  // namespace VurHotfixRunTime
