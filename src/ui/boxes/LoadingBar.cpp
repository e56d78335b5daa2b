/*
 * Moves the bar by fixed steps per frame, so its speed follows the frame rate.
 */
#include "ui/boxes/LoadingBar.h"

#include <random>

#include "engine/Outside.h"
#include "standard.h"

namespace VurHotfixRunTime {

namespace {
// Lies above 100 to hold the full bar: from 100, steps of 4 need three more frames.
constexpr float kSeenFull = 110;
}

void LoadingBar::Start() {
    static std::minstd_rand random{engine::Outside::Seed()};
    mProgress = 0;
    mCreepsTo = static_cast<float>(std::uniform_int_distribution(70, 94)(random));
}

// Waiting at 80, the bar gains 0.6 a frame below 40, then 0.3.
float LoadingBar::Step(bool isLoaded) {
    constexpr float kWhole = 100, kSlowly = 0.3f, kFaster = 0.6f, kFast = 4;
    if (isLoaded)
        mProgress = std::min(mProgress + kFast, kSeenFull);
    else if (mProgress < mCreepsTo)
        mProgress = std::min(mProgress + (mProgress < mCreepsTo / 2 ? kFaster : kSlowly), mCreepsTo);
    return mProgress / kWhole;
}

bool LoadingBar::IsFull() const { return mProgress >= kSeenFull; }

}  // namespace VurHotfixRunTime
