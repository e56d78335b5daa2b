#pragma once
#include "standard.h"

namespace Msg {
struct BattleUnitData;
}

namespace VurHotfixRunTime {

// Opens FightMainWnd_Pet for the player's pet, if one goes along into the run or the fight.
void ShowOwnPet(const std::vector<std::shared_ptr<Msg::BattleUnitData>>& team);

}  // namespace VurHotfixRunTime
