#pragma once
#include "standard.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// Lets the player drag a copy of a cell over the window; the cell stays where it is. Dropped tells what lay under the
// finger in the end, or none: look with IsBelow whether it is one of the slots.
//
//   OnDragCopy(cell, gameObject(), [this, pet](engine::Node* over) { if (over && over->IsBelow(mSlot)) Join(pet); });
void OnDragCopy(engine::Node* cell, engine::Node* above, std::function<void(engine::Node* over)> dropped);

// The figure that stands at a place follows the finger itself, and is back when it is let go.
void OnDragFigure(engine::Node* place, engine::Node* figure, std::function<void(engine::Node* over)> dropped);

}  // namespace VurHotfixRunTime
