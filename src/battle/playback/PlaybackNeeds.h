#pragma once
#include "standard.h"

namespace Msg {
struct BattleUnitData;
struct RoundReport;
}  // namespace Msg

namespace VurHotfixRunTime {

class PreLoader;

// Functions that add the files of a fight to a loader: they are loaded before a round plays, not while it plays.
void AddStage(PreLoader& loader);  // the files that every scene with fights needs
void AddFighter(PreLoader& loader, const Msg::BattleUnitData& unit);
void AddSkill(PreLoader& loader, int skillId);
void AddRound(PreLoader& loader, const Msg::RoundReport& report);  // also the files of units that appear in the round

}  // namespace VurHotfixRunTime
