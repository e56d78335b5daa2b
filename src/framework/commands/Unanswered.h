#pragma once
#include <deque>

#include "framework/commands/Requests.h"

namespace VurHotfixRunTime {

// What was asked and has no answer yet, where answers don't say what they answer.
//
//   mAsked.Send(playerId, [&] { return SendCommand<C2L_AddContactCommand>(...); });
//   if (const auto playerId = mAsked.Take())     // with an answer; none: nobody waits for it
template <class Request>
class Unanswered final {
public:
    // False when it could not be sent.
    bool Send(Request request, const std::function<bool()>& send) {
        constexpr float kPatience = 5;  // seconds
        Requests::Wait wait;
        wait.Begin(kPatience);
        if (!send()) return false;
        mOpen.emplace_back(wait, std::move(request));
        return true;
    }
    // The last one that is no longer open: those before it were lost.
    std::optional<Request> Take() {
        std::optional<Request> answered;
        while (!mOpen.empty() && !Requests::IsOpen(mOpen.front().first.Number())) {
            answered = std::move(mOpen.front().second);
            mOpen.pop_front();
        }
        return answered;
    }
    // The same for an answer that may say what it answers: that counts, if it was asked for.
    template <class Is>
    std::optional<Request> Take(Is is) {
        const auto named = std::ranges::find_if(mOpen, [&](const auto& open) { return is(open.second); });
        if (named == mOpen.end()) return Take();
        std::optional<Request> answered(std::move(named->second));
        mOpen.erase(named);
        return answered;
    }
    // Whoever asks for this once more still has to wait; when the answer is late, he reads so.
    template <class Is>
    bool IsDue(Is is) const {
        const auto due =
            std::ranges::find_if(mOpen, [&](const auto& open) { return is(open.second) && open.first.IsOn(); });
        if (due == mOpen.end()) return false;
        due->first.TellIfLate();
        return true;
    }
    void Clear() { mOpen.clear(); }

private:
    std::deque<std::pair<Requests::Wait, Request>> mOpen;
};

}  // namespace VurHotfixRunTime
