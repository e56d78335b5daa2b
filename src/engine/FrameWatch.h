#pragma once
#include "standard.h"

namespace engine {

// What the frames cost the main thread, and which part of a frame took most of it. Journeys and measurements look;
// nobody else pays for it.
class FrameWatch {
public:
    struct Frame {
        double second = 0;          // on the real clock
        float cost = 0;             // milliseconds of work
        std::string_view heaviest;  // the part that took most,
        float heaviestCost = 0;     // and how much
    };
    static void Start();
    // The last whole frame.
    static const Frame& Last();

    // Held while a journey looks, searches or draws for itself: what that costs is none of the frame's.
    class Aside {
    public:
        Aside();
        ~Aside();
        Aside(const Aside&) = delete;
        Aside& operator=(const Aside&) = delete;
    };

    // Milliseconds that this thread has worked so far; waiting for the screen or for others is no work.
    static double Worked();

    // ---- For the frame loop
    static void BeginFrame();
    static void EndPart(std::string_view name);
    static void EndFrame();
};

}  // namespace engine
