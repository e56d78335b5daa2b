#pragma once
#include "engine/Math.h"
#include "engine/Node.h"
#include "protocol/Units.h"
#include "world/units/UnitTypes.h"

// Events that tell what has happened to a unit, all fired with FireNow. To change a unit, call its functions instead.
namespace VurHotfixRunTime {
class Unit;
class UnitBuffComponent;
}  // namespace VurHotfixRunTime

namespace VurHotfixRunTime::UnitEvents {

struct UnitMoveEndEvent {  // the unit has arrived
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
    bool IsOwner;  // true for the player's own unit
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
