#pragma once
#include "standard.h"

namespace Msg {
struct BattleUnitData;
}

// Events that fights fire while they play, for the units and windows that show them.
namespace VurHotfixRunTime::FightingEvents {

// These three are fired once each: when a fight starts, when a round ends, and when a fight ends in any way.
struct FightingStartEvent {};
struct RoundRptFinishEvent {};
struct FightingFinishEvent {};

// ---- The player's choice for a unit
// The player's time to choose lasts this many seconds; 0: it is over.
struct ReleaseSkillCountdownEvent {
    float CountDownTime;
};
// From now on the skills on the page answer a touch.
struct OpenSkillClickEvent {
    int mAttackerCount, mDefencerCount;
};
// The choice for one unit is over, also when its time ran out.
struct OperateFinishEvent {};
// Stops the countdown of a choice, or starts it anew.
struct IgnoreOperateCountdownEvent {
    bool UnOperate;
};

// These members of the party have new records.
struct UpdateBattleUnitDataEvent {
    std::vector<std::shared_ptr<Msg::BattleUnitData>> UnitData;
};

}  // namespace VurHotfixRunTime::FightingEvents
