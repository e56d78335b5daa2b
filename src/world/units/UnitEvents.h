#pragma once
#include "engine/Math.h"
#include "engine/Node.h"
#include "protocol/Units.h"
#include "world/units/UnitTypes.h"

// What units, their components and the scene builders tell each other, always at once (FireNow).
namespace VurHotfixRunTime {
class Unit;
class UnitBuffComponent;
}  // namespace VurHotfixRunTime

namespace VurHotfixRunTime::UnitEvents {

// Walk this far from where you stand. Number 0 addresses every unit.
struct UnitMoveDistanceEvent {
    int64_t UUID = 0;
    engine::Vec3 Distance;
    int Flag = 1;
};
struct IgnoreUnitMoveDistanceEvent {
    bool flag;  // false: listen again
};
struct UnitMoveStopEvent {  // all of them
    int64_t UUID = 0;
};
struct UnitMoveEndEvent {
    int64_t UUID;
};
struct UnitTouchedForMoveEvent {
    EDirection Direction;
};
struct SceneTouchEvent {
    bool IsTouched;
    engine::Ref<engine::Node> TouchedTrans;
    engine::Vec3 TouchedPoint;
};
struct AlterAttribute {
    int64_t UUID;
    bool IsOwner;  // of the player's own unit
    Msg::EAttributeType AttributeType;
    int32_t LastValue, NowValue;
};
struct BuffModifyEvent {
    UnitBuffComponent* BuffComponent;
};
struct DeadEvent {
    Unit* Owner;
};

}  // namespace VurHotfixRunTime::UnitEvents
