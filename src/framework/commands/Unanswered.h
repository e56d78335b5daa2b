#pragma once
#include <deque>

#include "engine/Time.h"

namespace VurHotfixRunTime {

// What was asked and has no answer yet, where answers don't say what they answer: they come in the order of their
// requests. One that has not come after five seconds was lost, once a later request goes out; else that one's answer
// would be taken for it, and so on for good.
//
//   mAsked.Add(playerId);                        // with the request
//   if (const auto playerId = mAsked.Take())     // with an answer; none: nobody waits for it
template <class Question>
class Unanswered final {
public:
    void Add(Question question) { mOpen.emplace_back(engine::Time::UnscaledNow(), std::move(question)); }
    std::optional<Question> Take() {
        while (mOpen.size() > 1 && IsLate(mOpen.front())) mOpen.pop_front();
        if (mOpen.empty()) return std::nullopt;
        std::optional<Question> answered(std::move(mOpen.front().second));
        mOpen.pop_front();
        return answered;
    }
    // The same for an answer that may say what it answers: that counts, if it was asked for.
    template <class Is>
    std::optional<Question> Take(Is is) {
        const auto named = std::ranges::find_if(mOpen, [&](const Open& open) { return is(open.second); });
        if (named == mOpen.end()) return Take();
        std::optional<Question> answered(std::move(named->second));
        mOpen.erase(named);
        return answered;
    }
    // Whoever asked for this still has to wait.
    template <class Is>
    bool IsDue(Is is) const {
        return std::ranges::any_of(mOpen, [&](const auto& open) { return is(open.second) && !IsLate(open); });
    }
    void Clear() { mOpen.clear(); }

private:
    using Open = std::pair<double, Question>;
    static bool IsLate(const Open& open) {
        constexpr double kPatience = 5;  // seconds
        return engine::Time::UnscaledNow() - open.first > kPatience;
    }
    std::deque<Open> mOpen;
};

}  // namespace VurHotfixRunTime
