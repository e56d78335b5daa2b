#pragma once
#include "engine/Math.h"
#include "world/units/UnitTypes.h"

namespace Msg {
struct L2C_LastPveBattleInfo;
}

// Events by which the map of a dungeon run, its windows and hosting tell each other something.
namespace VurHotfixRunTime::PVEGameCtrlEvents {

// Asks the party to walk: towards a point of the scene, or in a direction.
struct TouchSceneEvent {
    engine::Vec3 TouchedPoint;
    std::optional<EDirection> Direction;
};
// The player chose the road that leaves the room this way.
struct Touch2EnterNxRoomEvent {
    int Direction;
};
// Ends a touch that is still held.
struct TouchedResetTouch {};
// The party stands before something that blocks its way, or beside something it may act on.
struct ObstaclEvent {
    int ObstaclID;
};
struct ZeroEvent {
    int ObstaclID;
};
// The map can be shown. After a lost connection the event also tells where the party was.
struct MiniMap_Show {
    std::shared_ptr<Msg::L2C_LastPveBattleInfo> mLastPveInfo;
};
struct EnterNextInstance {};

}  // namespace VurHotfixRunTime::PVEGameCtrlEvents
