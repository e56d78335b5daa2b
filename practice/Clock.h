#pragma once
#include <atomic>

#include "startup/basics/Spans.h"

namespace practice {

inline std::atomic<int64_t> Ahead = 0;    // how far the clock was moved on
inline std::atomic<int64_t> Stopped = 0;  // the machine's clock, when somebody else lets it go on

// The server's clock, and all times on the wire: milliseconds since 1970 in the players' wall time, UTC+8, so that days
// and hours are read from it as they stand.
inline int64_t Now() {
    using namespace std::chrono;
    const int64_t machine = duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
    return (Stopped ? Stopped.load() : machine) + 8 * kHour + Ahead;
}
// At the full hour.
inline void StopClock() {
    const int64_t now = Now();
    Stopped = now - 8 * kHour - Ahead;
    Ahead -= now % kHour;
}
// For the few fields that the client counts in true UTC.
constexpr int64_t Utc(int64_t time) { return time - 8 * kHour; }
inline int64_t NextMidnight() { return (Now() / kDay + 1) * kDay; }
// Says whether a time of today, up to midnight, is still to come. A later one was noted while the machine's clock was
// ahead.
inline bool IsToCome(int64_t time) { return Now() < time && time <= NextMidnight(); }
// Whether this midnight is over; then the next one is meant. What begins anew every day asks whenever it is needed.
inline bool IsOver(int64_t& midnight) {
    if (IsToCome(midnight)) return false;
    midnight = NextMidnight();
    return true;
}

// A number from the first to the last.
int Random(int first, int last);
// From here on the same numbers come again: "server seed:7" makes a journey the same each time.
void Seed(unsigned number);
// Chance gives these same numbers while it works, and then goes on as before.
void WithSeed(unsigned number, const std::function<void()>& work);

}  // namespace practice
