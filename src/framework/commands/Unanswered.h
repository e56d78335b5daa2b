#pragma once
#include <deque>

#include "framework/commands/Requests.h"

namespace VurHotfixRunTime {

// Keeps requests until they are answered, for answers that don't name their request.
//
//   mAsked.Send(playerId, [&] { return SendCommand<C2L_AddContactCommand>(...); });
//   if (const auto playerId = mAsked.Take())     // when an answer comes; none: nobody waits for it
template <class Request>
class Unanswered final {
public:
    // Sends a request and keeps it until its answer comes; returns false when it could not be sent.
    bool Send(Request request, const std::function<bool()>& send) {
        constexpr float kPatience = 5;  // seconds after which the answer is late
        Requests::Wait wait;
        wait.Begin(kPatience);
        if (!send()) return false;
        mOpen.emplace_back(wait, std::move(request));
        return true;
    }
    // Takes out all requests that are no longer open and returns the last: the answers to earlier ones were lost.
    std::optional<Request> Take() {
        std::optional<Request> answered;
        while (!mOpen.empty() && !Requests::IsOpen(mOpen.front().first.Number())) {
            answered = std::move(mOpen.front().second);
            mOpen.pop_front();
        }
        return answered;
    }
    // Takes out the request for which `is` returns true. When there is none, does the same as Take().
    template <class Is>
    std::optional<Request> Take(Is is) {
        const auto named = std::ranges::find_if(mOpen, [&](const auto& open) { return is(open.second); });
        if (named == mOpen.end()) return Take();
        std::optional<Request> answered(std::move(named->second));
        mOpen.erase(named);
        return answered;
    }
    // Returns false while a request found by `is` waits for its answer, and tells the player when that is late.
    template <class Is>
    bool CheckReady(Is is) const {
        const auto due =
            std::ranges::find_if(mOpen, [&](const auto& open) { return is(open.second) && open.first.IsOn(); });
        if (due == mOpen.end()) return true;
        due->first.TellIfLate();
        return false;
    }
    void Clear() { mOpen.clear(); }

private:
    std::deque<std::pair<Requests::Wait, Request>> mOpen;
};

}  // namespace VurHotfixRunTime
