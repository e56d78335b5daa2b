#include "framework/commands/SendOnce.h"

namespace VurHotfixRunTime {

bool SendOnce::IsWaiting() const { return Requests::IsOpen(mWait.Number()); }

bool SendOnce::CheckReady() const {
    mTells == Tells::AtOnce ? mWait.TellIfOpen(Requests::kDoubleTap) : mWait.TellIfLate();
    return !IsWaiting();
}

bool SendOnce::Send(uint16_t reply, const std::function<void()>& request) {
    constexpr float kPatience = 5;  // seconds after which the reply is late
    if (!CheckReady()) return false;
    mWait.Begin(kPatience);
    request();
    if (Requests::Count() < mWait.Number()) mWait.End();  // nothing was sent, so no reply will come
    Requests::AnswerAlso(mWait.Number(), reply);
    return true;
}

}  // namespace VurHotfixRunTime
