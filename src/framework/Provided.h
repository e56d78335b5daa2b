#pragma once
#include "startup/Pending.h"

namespace VurHotfixRunTime {

// A question that lower code asks of a higher feature, without including it. The lower code declares the question, the
// feature sets the answer in its own .cpp:
//
//   inline Provided<int()> PlayerLevel = OrPending("CharacterDataController::Level");               // below
//   if (PlayerLevel() < 10) ...
//
//   static const Provides sLevel(PlayerLevel, [] { return Game::Get<CharacterDataController>().Level(); });   // above
//
// Without the feature, as in the tests of lower code, the answer is 0, false, or none.
struct OrPending {
    constexpr explicit OrPending(const char* name) : operation(name) {}
    const char* operation;
};

template <class Signature>
class Provided;

template <class R, class... A>
class Provided<R(A...)> {
public:
    using Answer = R (*)(A...);
    constexpr Provided(OrPending missing) : mMissing(missing.operation) {}
    Provided(const Provided&) = delete;
    Provided& operator=(const Provided&) = delete;

    R operator()(A... arguments) const {
        if (mAnswer) return mAnswer(std::forward<A>(arguments)...);
        Pending(mMissing);
        return R();
    }
    // Returns the name of the missing operation; null when there is an answer.
    const char* Missing() const { return mAnswer ? nullptr : mMissing; }
    // Sets the answer and returns the former one, which tests put back later.
    Answer Set(Answer answer) { return std::exchange(mAnswer, answer); }

private:
    const char* mMissing;
    Answer mAnswer = nullptr;
};

struct Provides {
    template <class Signature>
    Provides(Provided<Signature>& question, typename Provided<Signature>::Answer answer) {
        question.Set(answer);
    }
};

}  // namespace VurHotfixRunTime
