#pragma once

namespace VurHotfixRunTime::AbyssEvents {

struct L2C_AbyssMapInfoEvent {};  // the floors were received, or their entries have changed
struct L2C_AbyssRankEvent {
    int BossId;  // row of AbyssBossBase
};
struct L2C_AbyssRollEquipUpdateEvent {};  // a member has rolled or passed, or the roll's end is known
struct AbyssRollRefusedEvent {};          // the server refused the player's roll or pass
struct L2C_AbyssRollStopEvent {};

}  // namespace VurHotfixRunTime::AbyssEvents
