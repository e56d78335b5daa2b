#pragma once
#include "engine/Math.h"
#include "world/units/UnitTypes.h"

namespace Msg {
struct L2C_LastPveBattleInfo;
}

// Events between the map of a dungeon run, its windows and hosting.
namespace VurHotfixRunTime::PVEGameCtrlEvents {

// Asks the party to walk: towards a point of the scene, or in a direction.
struct TouchSceneEvent {
    engine::Vec3 TouchedPoint;
    std::optional<EDirection> Direction;
};
// The player has chosen the road that leads out of the room in this direction.
struct Touch2EnterNxRoomEvent {
    int Direction;
};
// Ends a touch that is still held.
struct TouchedResetTouch {};
// The party stands before an object that blocks its way. ZeroEvent: near an object that hosting acts on.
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
