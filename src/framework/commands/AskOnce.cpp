#include "framework/commands/AskOnce.h"

#include "engine/Time.h"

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
    mRequest = Requests::Count() + 1;
    Listen<RefusedEvent>(&AskOnce::OnRefused);
    request();
    // What the player was refused on the way needs no reply.
    mEnd = Requests::Count() < mRequest ? 0 : engine::Time::UnscaledNow() + kPatience;
    return true;
}

// Refusals may come in another reply.
void AskOnce::OnRefused(const RefusedEvent& event) {
    if (event.request == mRequest) mEnd = 0;
}

}  // namespace VurHotfixRunTime
