/*
 * Fires repeating timers and measures spans of time. Additions and removals wait in their own
 * lists until Merge applies them at the start of an advance, so the active list gains no timers
 * while senders run.
 */
#include "startup/basics/TimeManager.h"

#include "engine/Outside.h"
#include "engine/Time.h"
#include "startup/log/Logger.h"

namespace TimeManager {

void TimerSpawnHelp::AddTimer(float interval, int number, Sender sender) {
    mAdded.push_back(
        std::make_shared<TimerSpawn>(TimerSpawn{number, engine::Time::UnscaledNow(), interval, std::move(sender)}));
}

void TimerSpawnHelp::RemoveTimer(int number) {
    const auto found = std::ranges::find(*mActive, number, [](const auto& timer) { return timer->number; });
    if (found != mActive->end()) mRemoved.push_back(*found);
}

void TimerSpawnHelp::Clear() {
    mActive->clear();
    mRemoved.clear();
}

void TimerSpawnHelp::Merge() {
    for (auto& timer : std::exchange(mAdded, {})) {
        std::erase_if(*mActive, [&](const auto& active) { return active->number == timer->number; });
        mActive->push_back(std::move(timer));
    }
    // Compares pointers, not numbers: removing timer 1 and adding a new 1 before the next advance
    // keeps the new one.
    for (const auto& timer : std::exchange(mRemoved, {})) std::erase(*mActive, timer);
}

void TimerSpawnHelp::Update() {
    Merge();
    // This second reference keeps the list alive if a sender destroys the set.
    const auto active = mActive;
    const double now = engine::Time::UnscaledNow();
    // While timers fire, the list can be emptied, but does not change in any other way.
    for (size_t i = 0; i < active->size(); ++i) {
        const auto timer = (*active)[i];
        if (now - timer->started < timer->interval) continue;
        // Time beyond the interval is dropped: with an interval of 1, an advance after 2.5 seconds
        // fires once, and the next is due at 3.5.
        timer->started = now;
        try {
            timer->sender(timer->number);
        } catch (const std::exception& error) {
            Logger::LogErrorFormat("Update::{0}", error.what());
        }
    }
}

void TimerSpawnHelp::TimeUpdate() {
    Merge();
    const auto active = mActive;
    // Walks a copy, because the catch below erases from the list itself; the check for an empty
    // list notices a Clear made by a sender.
    for (const auto& timer : Timers(*active)) {
        if (active->empty()) return;
        timer->passed += engine::Time::Delta();
        if (timer->passed < timer->interval) continue;
        timer->passed = 0;
        try {
            timer->sender(timer->number);
        } catch (const std::exception&) {
            std::erase(*active, timer);
        }
    }
}

int64_t Expire::Now() { return engine::Outside::Steady() * (TimeSpan::TicksPerSecond / 1000); }

void Expire::Start(float seconds) {
    mTime = Now();
    mSpan = static_cast<int64_t>(seconds * static_cast<float>(TimeSpan::TicksPerSecond));
}

// After Start(1.5) the span is 15,000,000 ticks, so 2 seconds later this returns 5,000,000.
int64_t Expire::Over() const { return Now() - mTime - mSpan; }

}  // namespace TimeManager
