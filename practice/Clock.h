#pragma once
#include <atomic>

#include "startup/basics/Spans.h"

namespace practice {

inline std::atomic<int64_t> Ahead = 0;    // milliseconds by which orders have moved the clock on
inline std::atomic<int64_t> Stopped = 0;  // time that counts in place of the machine's, moved on by Pace; 0: none

// Returns the server's time. Like all times on the wire it is in milliseconds since 1970 in the players' time zone,
// UTC+8, so that days and hours can be computed from it without a zone.
inline int64_t Now() {
    using namespace std::chrono;
    const int64_t machine = duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
    return (Stopped ? Stopped.load() : machine) + 8 * kHour + Ahead;
}
// Stops the clock at the last full hour.
inline void StopClock() {
    const int64_t now = Now();
    Stopped = now - 8 * kHour - Ahead;
    Ahead -= now % kHour;
}
// Converts a time for the few fields that the client counts in true UTC.
constexpr int64_t Utc(int64_t time) { return time - 8 * kHour; }
inline int64_t NextMidnight() { return (Now() / kDay + 1) * kDay; }
// Says whether a time is still to come today, midnight included. A time after that can only be wrong: it was noted
// while the machine's clock was ahead.
inline bool IsLaterToday(int64_t time) { return Now() < time && time <= NextMidnight(); }
// Says whether a midnight has passed, and then sets it to the next one. Call it before using what begins anew each day.
inline bool BeginNextDay(int64_t& midnight) {
    if (IsLaterToday(midnight)) return false;
    midnight = NextMidnight();
    return true;
}

// Returns a random number from the first to the last.
int Random(int first, int last);
// Makes Random give the same numbers from here on: "server seed:7" makes a journey the same each time.
void Seed(unsigned number);
// Does work with the random numbers of this seed. Afterwards Random continues where it was.
void WithSeed(unsigned number, const std::function<void()>& work);

}  // namespace practice
