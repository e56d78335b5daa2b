#include "engine/Task.h"

#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/Time.h"

namespace engine {

namespace {

struct Waiting {
    Completion<> end;
    double due;
    bool scaled;
};
struct Asked {
    Completion<> end;
    long frame;
};
std::vector<Asked> nextFrame;
std::vector<Completion<>> endOfFrame;
std::vector<Waiting> timed;

void ResumeAll(std::vector<Completion<>>& list) {
    for (const auto& end : std::exchange(list, {})) end.Set();
}

}  // namespace

void ReportLostError(std::exception_ptr error) {
    RunGuarded("task", [&] { std::rethrow_exception(error); });
}

// ---- How a task ends

// Resumes the waiters one by one: each may destroy other waiters and the owner of this state.
void TaskStateBase::Finish() {
    if (mIsCancelled) return Abandon();
    const auto self = shared_from_this();
    while (!waiting.empty()) {
        const auto waiter = waiting.front();
        waiting.erase(waiting.begin());
        waiter.resume();
    }
}

void TaskStateBase::Abandon() {
    const auto self = shared_from_this();
    while (!waiting.empty()) {
        const auto waiter = waiting.front();
        waiting.erase(waiting.begin());
        waiter.destroy();
    }
}

void TaskStateBase::Await(std::shared_ptr<TaskStateBase> other) {
    mAwaited = std::move(other);
    if (mIsCancelled) Cancel();
}

// Ends the innermost task first, so that nothing outlives what it refers to. Also destroys whoever waits for the task.
void TaskStateBase::Cancel() {
    if (!work) return;
    const auto self = shared_from_this();
    mIsCancelled = true;
    const auto inner = mAwaited;
    const auto isWaiting = [&] { return inner && std::ranges::find(inner->waiting, work) != inner->waiting.end(); };
    if (!isWaiting()) return;  // the coroutine is running: its next wait ends it
    if (inner->waiting.size() == 1) {
        inner->Cancel();
        if (inner->mIsCancelled) return;
    }
    if (!isWaiting()) return;
    std::erase(inner->waiting, work);
    work.destroy();
}

void TaskScope::Run(const Task<>& task) {
    std::erase_if(mTasks, [](const auto& one) { return !one->work; });
    if (task.mState->work) mTasks.push_back(task.mState);
}

void TaskScope::Clear() {
    for (const auto& task : std::exchange(mTasks, {})) task->Cancel();
}

bool TaskScope::IsEmpty() const {
    return std::ranges::none_of(mTasks, [](const auto& task) { return bool(task->work); });
}

// ---- Waiting for frames and seconds

Task<> NextFrame() { return nextFrame.emplace_back(Completion<>(), Time::FrameCount()).end.GetTask(); }
Task<> EndOfFrame() { return endOfFrame.emplace_back().GetTask(); }
Task<> Seconds(float seconds) {
    return timed.emplace_back(Completion<>(), Time::UnscaledNow() + seconds, false).end.GetTask();
}
Task<> GameSeconds(float seconds) {
    return timed.emplace_back(Completion<>(), Time::Now() + seconds, true).end.GetTask();
}

void FrameLoop::ResumeWaiting() {
    std::vector<Completion<>> due;
    std::erase_if(nextFrame, [&due](const Asked& one) {
        if (one.frame == Time::FrameCount()) return false;  // this wait began earlier in the same frame
        due.push_back(one.end);
        return true;
    });
    ResumeAll(due);
    std::erase_if(timed, [&due](const Waiting& one) {
        if ((one.scaled ? Time::Now() : Time::UnscaledNow()) < one.due) return false;
        due.push_back(one.end);
        return true;
    });
    ResumeAll(due);
}

void FrameLoop::ResumeEndOfFrame() { ResumeAll(endOfFrame); }

void FrameLoop::ForgetWaiting() {
    for (const auto& one : std::exchange(nextFrame, {})) one.end.Abandon();
    for (const auto& end : std::exchange(endOfFrame, {})) end.Abandon();
    for (const auto& one : std::exchange(timed, {})) one.end.Abandon();
}

}  // namespace engine
