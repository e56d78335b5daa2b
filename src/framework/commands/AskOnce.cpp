#include "framework/commands/AskOnce.h"

#include "engine/Time.h"

namespace VurHotfixRunTime {

bool AskOnce::IsWaiting() const { return Requests::IsOpen(mWait.Number()); }

bool AskOnce::IsTooSoon() const {
    constexpr double kDoubleTap = 0.3;  // seconds
    const bool isToTell = mTells == Tells::AtOnce && engine::Time::UnscaledNow() - mAsked > kDoubleTap;
    isToTell ? mWait.TellIfOpen() : mWait.TellIfLate();
    return IsWaiting();
}

bool AskOnce::Ask(uint16_t reply, const std::function<void()>& request) {
    constexpr float kPatience = 5;  // seconds
    if (IsTooSoon()) return false;
    mWait.Begin(kPatience);
    mAsked = engine::Time::UnscaledNow();
    request();
    if (Requests::Count() < mWait.Number()) mWait.End();  // what the player was refused on the way needs no reply
    Requests::AnswerAlso(mWait.Number(), reply);
    return true;
}

}  // namespace VurHotfixRunTime
