#pragma once
#include "standard.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// Runs `held` once when the node was held this long; no click follows then. Replaces what was set before.
//
//   OnHold(cell, 0.4f, [this] { ShowTips(); });
void OnHold(engine::Node* node, float seconds, std::function<void()> held);

// Runs `step` again and again while the node is held: for plus and minus buttons. A short press stays a click.
void OnHoldRepeat(engine::Node* node, float seconds, float interval, std::function<void()> step);

// Runs `pressed` whenever the finger goes down outside the node's rectangle while the node shows, whatever lies there:
// for tips and lists that close by themselves.
void OnPressOutside(engine::Node* node, std::function<void()> pressed);

}  // namespace VurHotfixRunTime
