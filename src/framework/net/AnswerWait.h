#pragma once
#include "engine/Time.h"

namespace VurHotfixRunTime {

// For how long an answer of the server has been awaited, in real seconds. While the player is in another application,
// or a scene loads, no answer could be heard: of such a gap between two frames only a moment counts.
class AnswerWait {
public:
    // Once a frame.
    void Update() { mSeconds += std::min(engine::Time::UnscaledDelta(), kLongestFrame); }
    float Seconds() const { return mSeconds; }

private:
    static constexpr float kLongestFrame = 1;
    float mSeconds = 0;
};

}  // namespace VurHotfixRunTime
