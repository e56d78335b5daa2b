#pragma once
#include "startup/basics/TimeHelper.h"

namespace TimeManager {

// A small set of repeating timers for one owner, who advances it once a frame and clears it when it closes.
// Additions and removals take effect with the next advance, also those made by a timer itself.
//
//     mTimers.AddTimer(1, kCountdown, [this](int) { ShowTimeLeft(); });
class TimerSpawnHelp {
public:
    using Sender = std::function<void(int number)>;

    TimerSpawnHelp() = default;
    TimerSpawnHelp(const TimerSpawnHelp&) = delete;
    TimerSpawnHelp& operator=(const TimerSpawnHelp&) = delete;
    ~TimerSpawnHelp() { Clear(); }

    // Adds a timer, in place of an active one with the same number. An interval of 0 fires with every advance.
    void AddTimer(float interval, int number, Sender sender);
    // Removes an active timer; a timer that was added since the last advance stays.
    void RemoveTimer(int number);
    // Stops the active timers at once; those added since the last advance still begin.
    void Clear();

    // Advances the timers by real time. Each fires once at most, and errors that it throws are logged.
    void Update();
    // Advances the timers by game time, which follows the time scale; a timer that throws is dropped.
    void TimeUpdate();

private:
    struct TimerSpawn {
        int number;
        double started;  // when the interval began, in real seconds
        float interval;
        Sender sender;
        float passed = 0;  // game seconds of the interval that have passed
    };
    using Timers = std::vector<std::shared_ptr<TimerSpawn>>;

    void Merge();

    // Shared with a running advance, since a timer may destroy the set.
    std::shared_ptr<Timers> mActive = std::make_shared<Timers>();
    Timers mAdded, mRemoved;
};

// Tells whether a span of time has passed since Start; true before the first Start.
class Expire {
public:
    void Start(float seconds);
    bool Result() const { return Over() > 0; }
    explicit operator bool() const { return Result(); }
    // Ticks past the end of the span, negative while it runs.
    int64_t Over() const;

private:
    static int64_t Now();  // ticks of a clock that nobody sets

    int64_t mTime = Now();
    int64_t mSpan = std::numeric_limits<int64_t>::min() / 2;
};

}  // namespace TimeManager
