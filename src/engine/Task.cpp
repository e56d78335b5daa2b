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
std::vector<Completion<>> nextFrame, endOfFrame;
std::vector<Waiting> timed;

void ResumeAll(std::vector<Completion<>>& list) {
    for (const auto& end : std::exchange(list, {})) end.Set();
}

}  // namespace

void ReportLostError(std::exception_ptr error) {
    Guarded("task", [&] { std::rethrow_exception(error); });
}

Task<> NextFrame() { return nextFrame.emplace_back().GetTask(); }
Task<> EndOfFrame() { return endOfFrame.emplace_back().GetTask(); }
Task<> Seconds(float seconds) {
    return timed.emplace_back(Completion<>(), Time::UnscaledNow() + seconds, false).end.GetTask();
}
Task<> GameSeconds(float seconds) {
    return timed.emplace_back(Completion<>(), Time::Now() + seconds, true).end.GetTask();
}

void FrameLoop::ResumeWaiting() {
    ResumeAll(nextFrame);
    std::vector<Completion<>> due;
    std::erase_if(timed, [&due](const Waiting& one) {
        if ((one.scaled ? Time::Now() : Time::UnscaledNow()) < one.due) return false;
        due.push_back(one.end);
        return true;
    });
    ResumeAll(due);
}

void FrameLoop::ResumeEndOfFrame() { ResumeAll(endOfFrame); }

void FrameLoop::ForgetWaiting() {
    for (const auto& end : std::exchange(nextFrame, {})) end.Abandon();
    for (const auto& end : std::exchange(endOfFrame, {})) end.Abandon();
    for (const auto& one : std::exchange(timed, {})) one.end.Abandon();
}

}  // namespace engine
