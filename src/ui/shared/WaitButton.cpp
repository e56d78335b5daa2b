#include "ui/shared/WaitButton.h"

#include "engine/Time.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

bool WaitButton::Press() {
    constexpr double kLongest = 3;  // seconds: an answer may get lost
    if (IsWaiting()) return false;
    mUntil = engine::Time::UnscaledNow() + kLongest;
    mRefusals = sRefusals;
    Listen<OwnedEvent>(&WaitButton::Free);
    return true;
}

bool WaitButton::IsWaiting() const { return engine::Time::UnscaledNow() < mUntil && mRefusals == sRefusals; }

void WaitButton::Free() {
    mUntil = 0;
    StopListening();
}

}  // namespace VurHotfixRunTime
