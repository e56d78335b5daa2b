#include "ui/shared/WaitButton.h"

#include "framework/net/NetworkManager.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

bool WaitButton::Press(const std::function<void()>& request) {
    if (!CheckReady()) return false;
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
    mHasChanged = false;
    Listen<OwnedEvent>(&WaitButton::OnOwned);
    Listen<AnsweredEvent>(&WaitButton::OnAnswered);
    Listen<RefusedEvent>(&WaitButton::OnRefused);
}

bool WaitButton::IsWaiting() const { return mWait.IsOn(); }

bool WaitButton::CheckReady() const {
    mWait.TellIfLate();
    return !IsWaiting();
}

void WaitButton::OnOwned() {
    mHasChanged = true;
    OnAnswered();
}

// Before the answer, what has changed may be a gift or a point of stamina that came in between.
void WaitButton::OnAnswered() {
    if (mHasChanged && Requests::IsSettled(mWait.Number())) Free();
}

void WaitButton::OnRefused(const RefusedEvent& event) {
    if (event.request == mWait.Number()) Free();
}

void WaitButton::Free() {
    mWait.End();
    StopListening();
}

}  // namespace VurHotfixRunTime
