#pragma once
#include <atomic>

#include "standard.h"

namespace engine {

// Held while something outside the frames is awaited: a download, a load on another thread, a server's answer. Frames
// that are simulated faster than time passes (journeys) keep to real time meanwhile, so that a time-out of five seconds
// still gives the other side five seconds. Any thread.
class RealWait {
public:
    RealWait() { ++sHeld; }
    RealWait(const RealWait&) { ++sHeld; }
    RealWait& operator=(const RealWait&) = default;
    ~RealWait() { --sHeld; }

    // An answer may come within this time. Answered: one did, and others may be close behind it.
    static void Expect(std::chrono::milliseconds time) { sUntil = Now() + time.count(); }
    static void Answered() { Expect(std::chrono::milliseconds(50)); }
    static bool Any() { return sHeld > 0 || Now() < sUntil; }

private:
    static int64_t Now() {
        using namespace std::chrono;
        return duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
    }
    static inline std::atomic<int> sHeld = 0;
    static inline std::atomic<int64_t> sUntil = 0;
};

}  // namespace engine
