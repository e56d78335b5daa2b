#pragma once
#include <atomic>
#include <thread>

#include "standard.h"

namespace engine {

// Held while something outside the frames is awaited: a download, a load on another thread, a server's answer. Frames
// that are simulated faster than time passes (journeys) keep to real time meanwhile, so that a time-out of five seconds
// still gives the other side five seconds. Works on any thread.
class RealWait {
public:
    RealWait() { ++sHeld; }
    RealWait(const RealWait&) { ++sHeld; }
    RealWait& operator=(const RealWait&) = default;
    ~RealWait() { --sHeld; }

    // Expect: an answer may come within this time. Answered: an answer came, and more answers may follow soon.
    static void Expect(std::chrono::milliseconds time) { sUntil = Now() + time.count(); }
    static void Answered() { Expect(std::chrono::milliseconds(50)); }
    // Waits until no RealWait is held any more; meanwhile the functions of AddLook hand over finished work.
    static void WaitForAll() {
        for (; sHeld > 0; std::this_thread::sleep_for(std::chrono::microseconds(20)))
            for (const auto& look : Looks()) look();
    }
    static void AddLook(std::function<void()> look) { Looks().push_back(std::move(look)); }

    static bool Any() { return sHeld > 0 || Now() < sUntil; }

private:
    static std::vector<std::function<void()>>& Looks() {
        static auto& looks = *new std::vector<std::function<void()>>;
        return looks;
    }
    static int64_t Now() {
        using namespace std::chrono;
        return duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
    }
    static inline std::atomic<int> sHeld = 0;
    static inline std::atomic<int64_t> sUntil = 0;
};

}  // namespace engine
