#include "ui/shared/WaitButton.h"

#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

bool WaitButton::Press(const std::function<void()>& request) {
    if (IsTooSoon()) return false;
    const int before = Requests::Count();
    Begin();
    request();
    if (Requests::Count() != before) return true;
    Free();
    return false;
}

void WaitButton::Begin() {
    constexpr float kPatience = 3;  // seconds after which the answer is late
    mWait.Begin(kPatience);
    Listen<OwnedEvent>(&WaitButton::Free);
    Listen<RefusedEvent>(&WaitButton::OnRefused);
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
