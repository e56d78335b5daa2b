#pragma once
#include "framework/Provided.h"

// Answers a Provided question while a test runs, in place of the feature that answers it in the game.
//
//   const Answers level(Features::PlayerLevel, [] { return 30; });
template <class Signature>
class Answers {
public:
    using Question = VurHotfixRunTime::Provided<Signature>;
    Answers(Question& question, typename Question::Answer answer)
        : mQuestion(question), mBefore(question.Set(answer)) {}
    Answers(const Answers&) = delete;
    Answers& operator=(const Answers&) = delete;
    ~Answers() { mQuestion.Set(mBefore); }

private:
    Question& mQuestion;
    typename Question::Answer mBefore;
};
