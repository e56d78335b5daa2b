#pragma once
#include "engine/Math.h"

namespace engine {

class Node;
class PointerTaker;

// The nearest node from here upwards that takes part in such a way.
using Takes = std::function<bool(const PointerTaker& taker)>;
Node* NearestTaker(Node* from, const Takes& takes);

// What a press at a place belongs to; the hit is what HitTest found there. What is smaller than a fingertip answers in
// the gap around it as well, as long as nothing else does there.
Node* PressTaker(Vec2 position, Node* hit);

// Whether the finger is still where the node answers that it pressed.
bool IsOnPressed();

}  // namespace engine
