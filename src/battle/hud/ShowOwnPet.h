#pragma once
#include "standard.h"

namespace Msg {
struct BattleUnitData;
}

namespace VurHotfixRunTime {

// Puts the player's pet over a run or a fight, if he has one with him.
void ShowOwnPet(const std::vector<std::shared_ptr<Msg::BattleUnitData>>& team);

}  // namespace VurHotfixRunTime
