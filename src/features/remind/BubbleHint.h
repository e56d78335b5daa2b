#pragma once
#include "engine/Object.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// The bubble over a building: the child "Bubble" of its name plate, with a label "Text".
class BubbleHint {
public:
    BubbleHint() = default;
    BubbleHint(engine::Node* plate, const std::string& text);
    explicit operator bool() const { return mBubbleItemGo; }
    // True: the bubble fades in, stays for a second and fades out. False: it is gone at once.
    void UnShow(bool show);

private:
    engine::Ref<engine::Node> mBubbleItemGo;
};

}  // namespace VurHotfixRunTime
