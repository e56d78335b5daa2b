#pragma once
#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Signal.h"

namespace engine {

class Camera;
class Node;

struct PointerEvent {
    enum class Kind : uint8_t { Click, Down, Up, Enter, Exit, BeginDrag, Drag, EndDrag, Drop };
    Kind kind = Kind::Click;
    Vec2 position, pressPosition, delta;  // pixels from the lower left corner
    int clickCount = 0;
    bool dragging = false;
    Node* pressed = nullptr;  // the node that took the press
    Node* over = nullptr;     // the topmost one under the pointer now
    Camera* camera = nullptr;
    bool swallowClick = false;  // set while held or on release: no click follows
};

// Lets a node take what the pointer does to it and to the graphics below it. The release reaches the node that took
// the press wherever the finger lifts. Drags that nobody here takes go on to the next one above (a scroll view).
class PointerReceiver : public Copied<PointerReceiver> {
public:
    using Handlers = Signal<PointerEvent&>;
    Handlers click, down, up, enter, exit, beginDrag, drag, endDrag, drop;
    bool TakesDrags() const { return !beginDrag.Empty() || !drag.Empty() || !endDrag.Empty(); }
};

// The topmost graphic at a place that catches the pointer, or none.
Node* HitTest(Vec2 position);

}  // namespace engine
