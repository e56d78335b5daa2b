#pragma once

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

class IconOwner;

constexpr int kPlayerSpeaks = 1;  // a talk's unit: the player himself, by his own name

// A talk has two sides: the player stands on the left, whoever he talks to on the right. Shows the one that speaks,
// with name and picture, and returns it.
engine::Node* ShowSpeaker(IconOwner& icons, engine::Node* talk, int unit);

}  // namespace VurHotfixRunTime
