#pragma once

namespace engine {

// The frame's clocks, in seconds.
class Time {
public:
    static float Delta() { return sDelta * sScale; }
    static float UnscaledDelta() { return sDelta; }
    static float Scale() { return sScale; }
    static void SetScale(float scale) { sScale = scale < 0 ? 0 : scale; }
    static float FixedDelta() { return 0.02f; }
    // Seconds since the start: Now on the scaled clock, UnscaledNow in real time.
    static double Now() { return sNow; }
    static double UnscaledNow() { return sUnscaledNow; }
    static long FrameCount() { return sFrames; }

    // Moves the clocks on by these real seconds; the frame loop calls this once a frame.
    static void Advance(float delta) {
        sDelta = delta;
        sNow += Delta();
        sUnscaledNow += delta;
        ++sFrames;
    }

private:
    static inline float sDelta = 0, sScale = 1;
    static inline double sNow = 0, sUnscaledNow = 0;
    static inline long sFrames = 0;
};

}  // namespace engine
