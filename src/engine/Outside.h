#pragma once
#include <random>

#include "engine/Time.h"
#include "standard.h"

namespace engine {

// What differs from run to run: the device's clock and the seeds of random numbers. A journey that must run the same
// each time simulates both.
class Outside {
public:
    // Milliseconds since 1970.
    static int64_t Clock() { return sIsSimulated ? kMorning + Passed() : Now<std::chrono::system_clock>(); }
    // Milliseconds that pass evenly, even when somebody sets the device's clock.
    static int64_t Steady() { return sIsSimulated ? Passed() : Now<std::chrono::steady_clock>(); }
    // Returns a seed for a generator of random numbers.
    static unsigned Seed() { return sIsSimulated ? ++sSeed : std::random_device()(); }

    static void Simulate() { sIsSimulated = true; }
    // True after Simulate: then the work that a frame does ahead must not depend on the machine's speed.
    static bool IsSimulated() { return sIsSimulated; }

private:
    static constexpr int64_t kMorning = 1'804'640'400'000;
    static int64_t Passed() { return std::llround(Time::UnscaledNow() * 1000); }
    template <class Clock>
    static int64_t Now() {
        using namespace std::chrono;
        return duration_cast<milliseconds>(Clock::now().time_since_epoch()).count();
    }
    static inline bool sIsSimulated = false;
    static inline unsigned sSeed = 0;
};

}  // namespace engine
