#pragma once
#include "standard.h"

namespace Msg {
struct UnitAttr;
}
namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// Writes what a unit can do into the texts below the node: "AttackText", "DefText", "SpeedText", "PrecisionText",
// "CritText", "CritResText", "DodgeText", "PenetrationText", "StunResText", "CorrosionResText", "IllResText",
// "BleedResText", "DebuffResText", "TrapResText", "DeadResText". A view shows those that it has; the shared template
// UnitAttribute is one of them with its caption.
void ShowUnitAttributes(engine::Node* view, const Msg::UnitAttr& attributes);

// How well it is: the bars and numbers of the shared template UnitState.
void ShowUnitState(engine::Node* view, const Msg::UnitAttr& attributes);

}  // namespace VurHotfixRunTime
