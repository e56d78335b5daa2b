#pragma once
#include "world/hud/HudFlag.h"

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

// ---- Marks over units. Number -1 addresses every unit.
struct ActionMarkerEvent {
    int64_t UUID;
    bool Enable;
    HudFlag::EMarkType MarkType;
};
struct SkillTargetFlagEvent {
    int64_t UUID;
    bool Flag;
};

// These took another form.
struct UpdateBattleUnitDataEvent {
    std::vector<std::shared_ptr<Msg::BattleUnitData>> UnitData;
};

}  // namespace VurHotfixRunTime::FightingEvents
