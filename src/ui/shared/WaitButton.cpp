#include "ui/shared/WaitButton.h"

#include "engine/Time.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

bool WaitButton::Press() {
    constexpr double kLongest = 3;  // seconds: an answer may get lost
    if (IsWaiting()) return false;
    mUntil = engine::Time::UnscaledNow() + kLongest;
    mRequest = Requests::Count() + 1;
    Listen<OwnedEvent>(&WaitButton::Free);
    Listen<RefusedEvent>(&WaitButton::OnRefused);
    return true;
}

bool WaitButton::IsWaiting() const { return engine::Time::UnscaledNow() < mUntil; }

void WaitButton::OnRefused(const RefusedEvent& event) {
    if (event.request == mRequest) Free();
}

void WaitButton::Free() {
    mUntil = 0;
    StopListening();
}

}  // namespace VurHotfixRunTime
