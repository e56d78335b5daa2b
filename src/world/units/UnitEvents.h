#pragma once
#include "engine/Math.h"
#include "engine/Node.h"
#include "protocol/Units.h"
#include "world/units/UnitTypes.h"

// What units tell whoever watches them, always at once (FireNow). Who wants something of a unit finds it and calls it.
namespace VurHotfixRunTime {
class Unit;
class UnitBuffComponent;
}  // namespace VurHotfixRunTime

namespace VurHotfixRunTime::UnitEvents {

struct UnitMoveEndEvent {  // it arrived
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
