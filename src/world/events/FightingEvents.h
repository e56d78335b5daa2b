#pragma once
#include "standard.h"

namespace Msg {
struct BattleUnitData;
}

// Told by fights while they play, to the units and windows that show it.
namespace VurHotfixRunTime::FightingEvents {

// Each is told once for a fight, and once for a round, however it ended.
struct FightingStartEvent {};
struct RoundRptFinishEvent {};
struct FightingFinishEvent {};

// ---- The player's choice
// It lasts so many seconds; 0: it is over.
struct ReleaseSkillCountdownEvent {
    float CountDownTime;
};
// Skills answer a touch.
struct OpenSkillClickEvent {
    int mAttackerCount, mDefencerCount;
};
// What was chosen is on its way to the server.
struct OperateFinishEvent {};
// The countdown stands still, or begins anew.
struct IgnoreOperateCountdownEvent {
    bool UnOperate;
};

// These took another form.
struct UpdateBattleUnitDataEvent {
    std::vector<std::shared_ptr<Msg::BattleUnitData>> UnitData;
};

}  // namespace VurHotfixRunTime::FightingEvents
