#pragma once
#include <atomic>

#include "startup/basics/Spans.h"

namespace practice {

inline std::atomic<int64_t> Ahead = 0;    // how far the clock was moved on
inline std::atomic<int64_t> Stopped = 0;  // the machine's time, while Pace moves it on; 0: it runs by itself

// The server's clock, and all times on the wire: milliseconds since 1970 in the players' wall time, UTC+8, so that days
// and hours are read from it as they stand.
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
// Says whether a time of today, up to midnight, is still to come. A later one was noted while the machine's clock was
// ahead.
inline bool IsToCome(int64_t time) { return Now() < time && time <= NextMidnight(); }
// Says whether a midnight is over; if so, sets it to the next one. All that begins anew each day asks this first.
inline bool IsOver(int64_t& midnight) {
    if (IsToCome(midnight)) return false;
    midnight = NextMidnight();
    return true;
}

// Returns a random number from the first to the last.
int Random(int first, int last);
// Makes Random give the same numbers from here on: "server seed:7" makes a journey the same each time.
void Seed(unsigned number);
// Does work with the random numbers of this seed; then Random goes on as before.
void WithSeed(unsigned number, const std::function<void()>& work);

}  // namespace practice
