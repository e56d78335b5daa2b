#include "framework/commands/AskOnce.h"

#include "engine/Time.h"

namespace VurHotfixRunTime {

namespace {
constexpr double kPatience = 5;  // seconds
}

bool AskOnce::IsWaiting() const { return engine::Time::UnscaledNow() < mEnd && Requests::IsOpen(mRequest); }

bool AskOnce::Ask(uint16_t reply, const std::function<void()>& request) {
    if (IsWaiting()) return false;
    Requests::Forget(mRequest);  // its reply was lost
    mRequest = Requests::Count() + 1;
    request();
    // What the player was refused on the way needs no reply.
    mEnd = Requests::Count() < mRequest ? 0 : engine::Time::UnscaledNow() + kPatience;
    Requests::AnswerAlso(mRequest, reply);
    return true;
}

}  // namespace VurHotfixRunTime
