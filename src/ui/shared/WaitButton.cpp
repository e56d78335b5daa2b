#include "ui/shared/WaitButton.h"

#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

bool WaitButton::Press() {
    constexpr float kPatience = 3;  // seconds
    if (IsTooSoon()) return false;
    mWait.Begin(kPatience);
    Listen<OwnedEvent>(&WaitButton::Free);
    Listen<RefusedEvent>(&WaitButton::OnRefused);
    return true;
}

bool WaitButton::IsWaiting() const { return mWait.IsOn(); }

bool WaitButton::IsTooSoon() const {
    mWait.TellIfLate();
    return IsWaiting();
}

void WaitButton::OnRefused(const RefusedEvent& event) {
    if (event.request == mWait.Number()) Free();
}

void WaitButton::Free() {
    mWait.End();
    StopListening();
}

}  // namespace VurHotfixRunTime
