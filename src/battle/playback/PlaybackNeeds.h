#pragma once
#include "standard.h"

namespace Msg {
struct BattleUnitData;
struct RoundReport;
}  // namespace Msg

namespace VurHotfixRunTime {

class PreLoader;

// What playbacks will need, for the loader of who plays them: a round itself loads nothing.
void AddStage(PreLoader& loader);  // of every scene that shows fights
void AddFighter(PreLoader& loader, const Msg::BattleUnitData& unit);
void AddSkill(PreLoader& loader, int skillId);
void AddRound(PreLoader& loader, const Msg::RoundReport& report);  // also the figures that it calls in

}  // namespace VurHotfixRunTime
