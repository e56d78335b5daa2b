#pragma once
#include "standard.h"

namespace Msg {
struct UnitAttr;
}
namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// Writes a unit's attributes into the texts below the node: "AttackText", "DefText", "SpeedText", "PrecisionText",
// "CritText", "CritResText", "DodgeText", "PenetrationText", "StunResText", "CorrosionResText", "IllResText",
// "BleedResText", "DebuffResText", "TrapResText", "DeadResText". Texts that the view lacks are skipped; the shared
// template UnitAttribute is one of them with its caption.
void ShowUnitAttributes(engine::Node* view, const Msg::UnitAttr& attributes);

// Shows a unit's health, satiation and pressure in the bars and numbers of the shared template UnitState.
void ShowUnitState(engine::Node* view, const Msg::UnitAttr& attributes);

}  // namespace VurHotfixRunTime
