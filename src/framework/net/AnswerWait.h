#pragma once
#include "engine/Time.h"

namespace VurHotfixRunTime {

// Counts the real seconds for which an answer of the server is awaited. While the player is in another application, or
// a scene loads, no answer can arrive: such a long gap between two frames counts as one second.
class AnswerWait {
public:
    // Counts this frame's time; call it once a frame.
    void Update() { mSeconds += std::min(engine::Time::UnscaledDelta(), kLongestFrame); }
    float Seconds() const { return mSeconds; }

private:
    static constexpr float kLongestFrame = 1;
    float mSeconds = 0;
};

}  // namespace VurHotfixRunTime
