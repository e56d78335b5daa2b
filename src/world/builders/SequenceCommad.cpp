#include "world/builders/SequenceCommad.h"

#include "engine/Log.h"
#include "engine/Time.h"
#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

namespace {
constexpr double kPatience = 15;  // seconds after which a step is ended
}

void SequenceStep::Begin() {
    mStarted = engine::Time::UnscaledNow();
    engine::RunGuarded("a step of the sequence", [this] { mTask.Run(mAction()); });
}

bool SequenceStep::IsOver() {
    if (mIsAborted || mTask.IsEmpty()) return true;
    if (!mHasWatchdog || engine::Time::UnscaledNow() - mStarted < kPatience) return false;
    Logger::LogWarning("a step of the sequence did not end in time");
    return true;
}

std::shared_ptr<SequenceStep> SequenceCommad::Start(SequenceStep::Action action) {
    return mCommands.emplace_back(std::make_shared<SequenceStep>(std::move(action)));
}

void SequenceCommad::Update() {
    // Runs several steps in one frame if they end at once; steps that these add wait for the next frame.
    for (size_t left = mCommands.size() + 1; left > 0; --left) {
        if (!mCurrentAction) {
            if (mCommands.empty()) return;
            const auto step = mCurrentAction = mCommands.front();
            mCommands.pop_front();
            step->Begin();
            if (mCurrentAction != step) return;  // the step has cleared the whole sequence
        }
        if (!mCurrentAction->IsOver()) return;
        mCurrentAction = nullptr;
    }
}

void SequenceCommad::Clear() {
    mCommands.clear();
    mCurrentAction = nullptr;
}

}  // namespace VurHotfixRunTime
