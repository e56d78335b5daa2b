#pragma once
#include "standard.h"

namespace Msg {
struct BattleUnitData;
struct RoundReport;
}  // namespace Msg

namespace VurHotfixRunTime {

class PreLoader;

// Add what playbacks will need to a loader beforehand: a round itself loads nothing.
void AddStage(PreLoader& loader);  // what every scene with fights needs
void AddFighter(PreLoader& loader, const Msg::BattleUnitData& unit);
void AddSkill(PreLoader& loader, int skillId);
void AddRound(PreLoader& loader, const Msg::RoundReport& report);  // also the units that the round calls in

}  // namespace VurHotfixRunTime
