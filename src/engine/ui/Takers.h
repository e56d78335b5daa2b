#pragma once
#include "engine/Math.h"

namespace engine {

class Node;
class PointerTaker;

// Finds the nearest node, starting at `from` and going up, that has a taker for which `takes` returns true.
using Takes = std::function<bool(const PointerTaker& taker)>;
Node* NearestTaker(Node* from, const Takes& takes);

// Returns the node that takes a press at a place; hit is what HitTest found. A node smaller than a fingertip takes
// presses in the gap around it as well, as long as no other node takes them there.
Node* PressTaker(Vec2 position, Node* hit);

// Presses at a place. When the press is not meant for what lies there, that can only be dragged.
void PressAt(Vec2 position, bool isMeant);

// Returns how many pixels a finger may move before its press becomes a drag.
float DragDistance();

// Returns when input was read before this frame, in real time. What this frame reads may have come right after that.
double LastInputReadAt();

// Whether the keyboard writes letters at first, and takes them back one by one for the word that they spell. Phones'
// keyboards do so.
inline bool keyboardTakesBack = false;

// Whether the focused input field had no room for the last letter that such a keyboard wrote.
bool HasRefusedLetter();

// Whether the finger is still at a place where the pressed node takes presses.
bool IsOnPressedNode();

}  // namespace engine
