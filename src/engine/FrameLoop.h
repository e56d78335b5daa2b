#pragma once
#include "engine/Signal.h"

namespace engine {

// Runs the frames. Each frame does polled work, input, fixed steps, updates, late updates, layout, drawing and its end.
class FrameLoop {
public:
    // Runs one frame of this many real seconds. An error that escapes a part of it is logged, and the frame goes on.
    static void Step(float delta);
    // Signals for the engine's own services, once a frame: Polling comes before any update, Listening then reads the
    // player's input, Arranging lays out after all late updates, and Drawing draws the picture last.
    static Signal<>& Polling();
    static Signal<>& Listening();
    static Signal<>& Arranging();
    static Signal<>& Drawing();
    // Fires after a frame that had little to do: for work that can be done ahead, a bit at a time.
    static Signal<>& Resting();

private:
    friend class Scene;
    static void ResumeWaiting();
    static void ResumeEndOfFrame();
    static void ForgetWaiting();
};

}  // namespace engine
