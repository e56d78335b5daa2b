#pragma once
#include "engine/Math.h"
#include "engine/Object.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// Darkens the screen except for a hole, and catches every touch beside it. Its template has four pictures: "Left",
// "Right", "Top" and "Bottom".
class GuideMask {
public:
    void Init(engine::Node* mask) { mMask = mask; }
    void SetActive(bool active);
    // Puts the hole around this widget. Without a widget, or while it is hidden, there is no hole.
    void SetTarget(engine::Node* target);
    void Follow();

private:
    void SetHole(engine::Vec2 min, engine::Vec2 max);

    engine::Ref<engine::Node> mMask, mTarget;
};

}  // namespace VurHotfixRunTime
