#pragma once
#include "standard.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// Runs once when the node was held this long, and no click follows then. Takes the place of what was set before.
//
//   OnHold(cell, 0.4f, [this] { ShowTips(); });
void OnHold(engine::Node* node, float seconds, std::function<void()> held);

// Runs again and again while the node is held: for plus and minus buttons. A short press stays a click.
void OnHoldRepeat(engine::Node* node, float seconds, float interval, std::function<void()> step);

// Runs whenever the finger goes down outside the node's rectangle while it shows, whatever lies there: for tips and
// lists that close by themselves.
void OnPressOutside(engine::Node* node, std::function<void()> pressed);

}  // namespace VurHotfixRunTime
