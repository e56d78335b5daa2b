#include "framework/commands/AskOnce.h"

#include "engine/Time.h"
#include "framework/commands/SendCommand.h"

namespace VurHotfixRunTime {

namespace {
constexpr double kPatience = 5;  // seconds
}

bool AskOnce::IsWaiting() const {
    return engine::Time::UnscaledNow() < mEnd && CommandHelper::Received(mReply) == mBefore;
}

bool AskOnce::Ask(uint16_t reply, const std::function<void()>& request) {
    if (IsWaiting()) return false;
    mReply = reply;
    mBefore = CommandHelper::Received(reply);
    const int asked = CommandsAsked();
    request();
    // A request that was refused on the way needs no reply.
    mEnd = CommandsAsked() == asked ? 0 : engine::Time::UnscaledNow() + kPatience;
    return true;
}

}  // namespace VurHotfixRunTime
