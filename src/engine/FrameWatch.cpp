#include "engine/FrameWatch.h"

#include <ctime>

#include "engine/Time.h"

namespace engine {

namespace {

bool isWatching = false;
FrameWatch::Frame current, last;
double partBegan = 0;  // this thread's working time when the frame's part began, in ms, without `unwatched`
double unwatched = 0, unwatchedSince = 0;
int unwatchedCount = 0;

}  // namespace

double FrameWatch::WorkTime() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

void FrameWatch::Start() { isWatching = true; }
const FrameWatch::Frame& FrameWatch::Last() { return last; }

void FrameWatch::BeginFrame() {
    if (!isWatching) return;
    current = {};
    partBegan = WorkTime() - unwatched;
}

void FrameWatch::EndPart(std::string_view name) {
    if (!isWatching) return;
    const double now = WorkTime() - unwatched;
    const auto cost = static_cast<float>(now - std::exchange(partBegan, now));
    current.cost += cost;
    if (cost <= current.heaviestCost) return;
    current.heaviest = name;
    current.heaviestCost = cost;
}

void FrameWatch::EndFrame() {
    current.second = Time::UnscaledNow();
    last = current;
}

FrameWatch::Unwatched::Unwatched() {
    if (unwatchedCount++ == 0) unwatchedSince = WorkTime();
}

FrameWatch::Unwatched::~Unwatched() {
    if (--unwatchedCount == 0) unwatched += WorkTime() - unwatchedSince;
}

}  // namespace engine
