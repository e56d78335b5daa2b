#pragma once
#include "engine/Signal.h"

namespace engine {

// One frame after the other: input, polled work, fixed steps, updates, late updates, drawing, end of frame.
class FrameLoop {
public:
    // One frame of this many real seconds. What escapes a step is logged and the frame goes on.
    static void Step(float delta);
    // What the engine's own services do once a frame: before any update; then what the player did meanwhile; after all
    // late updates the layout; and last, when everything stands in its place, the picture.
    static Signal<>& Polling();
    static Signal<>& Listening();
    static Signal<>& Arranging();
    static Signal<>& Drawing();
    // After a frame that had little to do: what can be done ahead, a bit at a time.
    static Signal<>& Resting();

private:
    friend class Scene;
    static void ResumeWaiting();
    static void ResumeEndOfFrame();
    static void ForgetWaiting();
};

}  // namespace engine
