#pragma once
#include <random>

#include "engine/Time.h"
#include "standard.h"

namespace engine {

// What makes each run another one: the device's clock, and where chance begins. A journey that must be the same each
// time has a clock and a chance of its own.
class Outside {
public:
    // Milliseconds since 1970.
    static int64_t Clock() { return sIsSimulated ? kMorning + Passed() : Now<std::chrono::system_clock>(); }
    // Milliseconds that pass whatever somebody does to the clock.
    static int64_t Steady() { return sIsSimulated ? Passed() : Now<std::chrono::steady_clock>(); }
    // For a generator of chance.
    static unsigned Seed() { return sIsSimulated ? ++sSeed : std::random_device()(); }

    static void Simulate() { sIsSimulated = true; }
    // How much a frame does ahead must not follow the machine's speed then.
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
