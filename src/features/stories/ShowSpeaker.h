#pragma once

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

class IconOwner;

constexpr int kPlayerSpeaks = 1;  // id of a speaker: the player himself, by his own name

// Shows the speaking side of a talk, with name and picture, and returns its node. The player stands on the left,
// whoever he talks to on the right.
engine::Node* ShowSpeaker(IconOwner& icons, engine::Node* talk, int unit);

}  // namespace VurHotfixRunTime
