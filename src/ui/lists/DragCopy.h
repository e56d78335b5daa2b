#pragma once
#include "standard.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// Lets the player drag a copy of a cell over the window; the cell stays where it is. `dropped` gets the node under the
// finger at the end, or null: IsBelow tells whether it belongs to a slot.
//
//   OnDragCopy(cell, gameObject(), [this, pet](engine::Node* over) { if (over && over->IsBelow(mSlot)) Join(pet); });
void OnDragCopy(engine::Node* cell, engine::Node* above, std::function<void(engine::Node* over)> dropped);

// Lets the player drag a figure away from its place; the figure returns when the finger lifts.
void OnDragFigure(engine::Node* place, engine::Node* figure, std::function<void(engine::Node* over)> dropped);

}  // namespace VurHotfixRunTime
