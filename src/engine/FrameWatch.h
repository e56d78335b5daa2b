#pragma once
#include "standard.h"

namespace engine {

// Measures what each frame costs the main thread, and which part of it costs most. Only journeys and measurements start
// this watch; an ordinary run doesn't pay for it.
class FrameWatch {
public:
    struct Frame {
        double second = 0;          // when the frame ended, on the real clock
        float cost = 0;             // milliseconds of work
        std::string_view heaviest;  // the part of the frame that cost most
        float heaviestCost = 0;     // milliseconds of the heaviest part
    };
    static void Start();
    // Returns the last whole frame.
    static const Frame& Last();

    // Keeps work out of the frame's cost while the object exists: journeys use it when they search the screen or draw.
    class Unwatched {
    public:
        Unwatched();
        ~Unwatched();
        Unwatched(const Unwatched&) = delete;
        Unwatched& operator=(const Unwatched&) = delete;
    };

    // Milliseconds that this thread has worked so far; time spent waiting doesn't count.
    static double WorkTime();

    // ---- Called by the frame loop
    static void BeginFrame();
    static void EndPart(std::string_view name);
    static void EndFrame();
};

}  // namespace engine
