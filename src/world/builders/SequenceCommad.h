#pragma once
#include <deque>

#include "engine/Task.h"

namespace VurHotfixRunTime {

// One step of a sequence. A step that takes longer than 15 seconds is ended.
class SequenceStep {
public:
    using Action = std::function<engine::Task<>()>;
    explicit SequenceStep(Action action) : mAction(std::move(action)) {}

    // Removes the time limit, for a step that waits for the player.
    void IngnoreDog() { mHasWatchdog = false; }
    void Abort() { mIsAborted = true; }

private:
    friend class SequenceCommad;
    void Begin();
    bool IsOver();

    Action mAction;
    engine::TaskScope mTask;  // destroyed before mAction, which its coroutine uses
    bool mHasWatchdog = true, mIsAborted = false;
    double mStarted = 0;
};

// Runs the steps of a scene one after the other; they end with the scene. Its owner calls Update every frame, Start
// only adds a step. A step that throws ends, and the next one follows. Not in use: the server's commands follow each
// other in the BattleQueue.
//
//   mCommands.Start([this, notice]() -> engine::Task<> {
//       co_await mParty.FirstUnit()->MoveComponent()->Walk(way);
//       OpenDoor(notice);
//   });
class SequenceCommad {
public:
    std::shared_ptr<SequenceStep> Start(SequenceStep::Action action);
    void Update();
    void Clear();
    bool IsEmpty() const { return !mCurrentAction && mCommands.empty(); }

private:
    std::deque<std::shared_ptr<SequenceStep>> mCommands;
    std::shared_ptr<SequenceStep> mCurrentAction;
};

}  // namespace VurHotfixRunTime
