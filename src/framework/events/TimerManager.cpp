#include "framework/events/TimerManager.h"

#include "engine/Log.h"

namespace VurHotfixFramework {

void TimerManager::AddTimer(float delay, Handle handle) { mTimerList.push_back({delay, std::move(handle)}); }

void TimerManager::RemoveTimer(float delay, const Handle& handle) {
    const auto ticks = [](float seconds) { return std::lround(seconds * 10'000); };
    const auto matches = [&](auto& item) { return item.handle == handle && ticks(item.delay) == ticks(delay); };
    std::erase_if(mTimerList, matches);
    std::erase_if(mDue, matches);
}

// Calls that are due together run from the last added to the first. Timers that a handler adds wait for the next frame.
void TimerManager::Update(float deltaTime) {
    for (TimerItem& item : mTimerList) item.time += deltaTime;
    const auto due =
        std::stable_partition(mTimerList.begin(), mTimerList.end(), [](auto& item) { return item.time < item.delay; });
    mDue.assign(std::make_move_iterator(due), std::make_move_iterator(mTimerList.end()));
    mTimerList.erase(due, mTimerList.end());
    while (!mDue.empty()) {
        const Handle handle = std::move(mDue.back().handle);
        mDue.pop_back();
        if (handle) engine::RunGuarded("timer", [&] { handle(); });
    }
}

void TimerManager::Shutdown() {
    mTimerList.clear();
    mDue.clear();
}

}  // namespace VurHotfixFramework
