#pragma once
#include "engine/Math.h"

namespace engine {

class Node;

// The control whose picture is smaller than a fingertip and lies nearest beside the place: it answers in the gap around
// it, as long as no other control lies there. The hit is what HitTest found.
Node* NearControl(Vec2 position, Node* hit);

}  // namespace engine
