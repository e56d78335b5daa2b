#pragma once
#include "standard.h"

namespace Msg {
struct BattleUnitData;
struct RoundReport;
}  // namespace Msg

namespace VurHotfixRunTime {

class PreLoader;

// These functions add the files that playbacks will need to a loader: a round itself loads nothing.
void AddStage(PreLoader& loader);  // the files that every scene with fights needs
void AddFighter(PreLoader& loader, const Msg::BattleUnitData& unit);
void AddSkill(PreLoader& loader, int skillId);
void AddRound(PreLoader& loader, const Msg::RoundReport& report);  // also for the units that the round calls in

}  // namespace VurHotfixRunTime
