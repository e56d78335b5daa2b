#pragma once
#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Signal.h"

namespace engine {

class Camera;
class Node;

// One press from the finger's touch to its release, or the pointer passing over. The same object serves the whole
// press, so a handler of Down may keep a pointer to the event until the release.
struct PointerEvent {
    // Grab: the press began on a node that takes drags. Scroll: the wheel turned by delta.
    enum class Kind : uint8_t { Click, Down, Up, Enter, Exit, BeginDrag, Drag, EndDrag, Drop, Grab, Scroll };
    Kind kind = Kind::Click;
    Vec2 position, pressPosition, delta;  // pixels from the lower left corner
    int clickCount = 0;
    bool dragging = false;
    Node* pressed = nullptr;  // the node that took the press
    Node* dragged = nullptr;  // the node that takes the drag
    Node* over = nullptr;     // the topmost node under the pointer now
    Camera* camera = nullptr;
    bool swallowClick = false;  // a handler sets this during the press, so that no click follows
};

// What a component implements to take presses and drags: receivers, controls, scroll views. A press goes to the nearest
// node with such a component, from the graphic under the finger upwards. So does a drag, perhaps to another node.
class PointerTaker {
public:
    virtual ~PointerTaker() = default;
    virtual bool TakesPresses() const { return false; }
    virtual bool TakesDrags() const { return false; }
    // Whether a drag or a turn of the wheel in this direction is meant for this taker rather than for one above.
    virtual bool WantsDrag(Vec2 way) const { return true; }
    virtual bool TakesDrops() const { return false; }
    virtual bool TakesScrolls() const { return false; }
    virtual void OnPointer(PointerEvent& event) = 0;
};

// Lets a node take what the pointer does to it and to the graphics below it. The release reaches the node that took
// the press wherever the finger lifts. A drag that the node doesn't take goes to the next taker above (a scroll view):
// the release then comes early, and no click follows. A control on the same node that is not interactable silences
// clicks, presses and drags here, too.
class PointerReceiver : public Copied<PointerReceiver>, public PointerTaker {
public:
    using Handlers = Signal<PointerEvent&>;
    Handlers click, down, up, enter, exit, beginDrag, drag, endDrag, drop;
    // Filters the events of all receivers, if set: when it returns false, no handler gets the event.
    static inline bool (*allows)(const PointerEvent& event) = nullptr;

    bool letsScroll = false;  // drags in the direction of a scroll view above move that view instead
    bool TakesPresses() const override { return !click.Empty() || !down.Empty() || !up.Empty(); }
    bool TakesDrags() const override { return !beginDrag.Empty() || !drag.Empty() || !endDrag.Empty(); }
    bool WantsDrag(Vec2 way) const override;
    bool TakesDrops() const override { return !drop.Empty(); }
    void OnPointer(PointerEvent& event) override;
};

// Returns the topmost graphic at a place that catches the pointer, or none.
Node* HitTest(Vec2 position);

// Turns what the finger or the mouse does into events of the nodes. Input drives it.
class Pointer {
public:
    static constexpr double kDoubleTap = 0.3;  // seconds, at most, between the first click and the second touch

    static void Press(Vec2 position);
    // Whether the press under way is the second touch of a double tap, or another finger's, on something that the first
    // touch has opened or uncovered. No node takes such a press: it was not meant for what has appeared.
    static bool IsSecondTouch();
    static void Move(Vec2 position);
    // Cancelled: the system took the press away, so that no click and no drop follow.
    static void Release(bool cancelled = false);
    static void Scroll(Vec2 steps);
    // Called when the finger leaves the screen or the mouse the window: nothing is under the pointer then.
    static void Leave();
};

}  // namespace engine
