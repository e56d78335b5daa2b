#include "world/builders/SequenceCommad.h"

#include "engine/Time.h"
#include "startup/Logger.h"

namespace VurHotfixRunTime {

namespace {
constexpr double kPatience = 15;  // seconds
}

std::shared_ptr<SequenceStep> SequenceCommad::Start(SequenceStep::Action action) {
    mCommands.push_back(std::make_shared<SequenceStep>(std::move(action)));
    return mCommands.back();
}

void SequenceCommad::Update() {
    // Steps that end at once follow each other in one frame; those that they add wait for the next.
    for (size_t left = mCommands.size() + 1; left > 0; --left) {
        if (!mCurrentAction) {
            if (mCommands.empty()) return;
            const auto step = mCurrentAction = mCommands.front();
            mCommands.pop_front();
            step->mStarted = engine::Time::UnscaledNow();
            step->mAction([weak = std::weak_ptr(step)] {
                if (const auto ended = weak.lock()) ended->mIsDone = true;
            });
            if (mCurrentAction != step) return;  // cleared meanwhile
        }
        if (mCurrentAction->mHasWatchdog && engine::Time::UnscaledNow() - mCurrentAction->mStarted >= kPatience) {
            Logger::LogWarning("a step of the sequence did not end in time");
            mCurrentAction->mIsDone = true;
        }
        if (!mCurrentAction->mIsDone) return;
        mCurrentAction = nullptr;
    }
}

void SequenceCommad::Clear() {
    mCommands.clear();
    mCurrentAction = nullptr;
}

}  // namespace VurHotfixRunTime
