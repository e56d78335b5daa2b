#pragma once
#include "battle/fight/FightState.h"

namespace VurHotfixRunTime {

class UnitGroup;

// Shows a side's units as the fight's state has them: who takes part, at which place, with which health and buffs.
void ShowSide(UnitGroup& group, const FightState::Units& units);

}  // namespace VurHotfixRunTime
