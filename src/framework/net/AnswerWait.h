#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// For how long an answer of the server has been awaited. While the player is in another application, or a scene loads,
// no answer could be heard: of such a gap between two frames only a moment counts.
class AnswerWait {
public:
    void Update() {
        const auto now = Clock::now();
        if (mLast) mWaited += std::min<Clock::duration>(now - *mLast, kLongestFrame);
        mLast = now;
    }
    float Seconds() const { return std::chrono::duration<float>(mWaited).count(); }

private:
    using Clock = std::chrono::steady_clock;
    static constexpr std::chrono::seconds kLongestFrame{1};
    std::optional<Clock::time_point> mLast;
    Clock::duration mWaited{};
};

}  // namespace VurHotfixRunTime
