#pragma once

namespace VurHotfixRunTime::AbyssEvents {

struct L2C_AbyssMapInfoEvent {};  // the floors, or how often they can still be entered
struct L2C_AbyssRankEvent {
    int BossId;  // row of AbyssBossBase
};
struct L2C_AbyssRollEquipUpdateEvent {};  // somebody has rolled or passed, or the time is known
struct AbyssRollRefusedEvent {};          // the player has neither rolled nor passed
struct L2C_AbyssRollStopEvent {};

}  // namespace VurHotfixRunTime::AbyssEvents
