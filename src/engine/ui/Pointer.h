#pragma once
#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Signal.h"

namespace engine {

class Camera;
class Node;

// One press from the finger's touch to its release, or the pointer passing over. The same object serves the whole
// press, so a handler of its beginning may keep a pointer to it until the release.
struct PointerEvent {
    // Grab: the press began on what would take its drag. Scroll: the wheel turned by delta.
    enum class Kind : uint8_t { Click, Down, Up, Enter, Exit, BeginDrag, Drag, EndDrag, Drop, Grab, Scroll };
    Kind kind = Kind::Click;
    Vec2 position, pressPosition, delta;  // pixels from the lower left corner
    int clickCount = 0;
    bool dragging = false;
    Node* pressed = nullptr;  // the node that took the press
    Node* dragged = nullptr;  // the node that takes the drag
    Node* over = nullptr;     // the topmost one under the pointer now
    Camera* camera = nullptr;
    bool swallowClick = false;  // set while held or on release: no click follows
};

// What a component does to take part in presses and drags: receivers, controls, scroll views. A press goes to the
// nearest node with a taker, from the graphic under the finger upwards, and so does a drag, each for itself.
class PointerTaker {
public:
    virtual ~PointerTaker() = default;
    virtual bool TakesPresses() const { return false; }
    virtual bool TakesDrags() const { return false; }
    // Whether a drag that starts this way is meant for it rather than for one above.
    virtual bool WantsDrag(Vec2 way) const { return true; }
    virtual bool TakesDrops() const { return false; }
    virtual bool TakesScrolls() const { return false; }
    virtual void OnPointer(PointerEvent& event) = 0;
};

// Lets a node take what the pointer does to it and to the graphics below it. The release reaches the node that took
// the press wherever the finger lifts. Drags that nobody here takes go on to the next one above (a scroll view); the
// release comes early then, and no click. A control beside it that is not interactable silences clicks, presses and
// drags here, too.
class PointerReceiver : public Copied<PointerReceiver>, public PointerTaker {
public:
    using Handlers = Signal<PointerEvent&>;
    Handlers click, down, up, enter, exit, beginDrag, drag, endDrag, drop;
    // Asked before any receiver's click or drag while it is set; what it refuses reaches no handler.
    static inline bool (*allows)(const PointerEvent& event) = nullptr;

    bool letsScroll = false;  // drags along the way of a scroll view above move that instead
    bool TakesPresses() const override { return !click.Empty() || !down.Empty() || !up.Empty(); }
    bool TakesDrags() const override { return !beginDrag.Empty() || !drag.Empty() || !endDrag.Empty(); }
    bool WantsDrag(Vec2 way) const override;
    bool TakesDrops() const override { return !drop.Empty(); }
    void OnPointer(PointerEvent& event) override;
};

// The topmost graphic at a place that catches the pointer, or none.
Node* HitTest(Vec2 position);

// Turns what the finger or the mouse does into events of the nodes. Input drives it.
class Pointer {
public:
    static constexpr double kDoubleTap = 0.3;  // seconds from its first touch to its second

    static void Press(Vec2 position);
    // The last press ended a double tap whose first touch has opened something here, or laid it bare. It is not meant
    // for that: no node takes it.
    static bool IsSecondTouch();
    static void Move(Vec2 position);
    // Cancelled: taken away by the system, so that no click and no drop follow.
    static void Release(bool cancelled = false);
    static void Scroll(Vec2 steps);
    // The finger left the screen, the mouse the window: nothing is under the pointer.
    static void Leave();
};

}  // namespace engine
