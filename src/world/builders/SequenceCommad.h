#pragma once
#include "standard.h"

#include <deque>

namespace VurHotfixRunTime {

// One piece of work in a sequence. It is over when it says so, or after 15 seconds.
class SequenceStep {
public:
    using Action = std::function<void(std::function<void()> done)>;
    explicit SequenceStep(Action action) : mAction(std::move(action)) {}

    // Waits for its end however long it takes.
    void IngnoreDog() { mHasWatchdog = false; }
    void Abort() { mIsDone = true; }

private:
    friend class SequenceCommad;
    Action mAction;
    bool mHasWatchdog = true;
    bool mIsDone = false;
    double mStarted = 0;
};

// Runs steps one after the other. Its owner updates it every frame; nothing runs inside Start.
class SequenceCommad {
public:
    std::shared_ptr<SequenceStep> Start(SequenceStep::Action action);
    void Update();
    // Forgets every step; the work of the running one goes on by itself.
    void Clear();
    bool IsEmpty() const { return !mCurrentAction && mCommands.empty(); }

private:
    std::deque<std::shared_ptr<SequenceStep>> mCommands;
    std::shared_ptr<SequenceStep> mCurrentAction;
};

}  // namespace VurHotfixRunTime
