/*
 * Runs frames against the real clock until a condition holds, with a short sleep between them for
 * other threads.
 */
#include "support/GameFixture.h"

#include <thread>

bool GameFixture::Until(const std::function<bool()>& holds) {
    using namespace std::chrono;
    for (const auto end = steady_clock::now() + seconds(30); steady_clock::now() < end;) {
        Frame();
        if (holds()) return true;
        std::this_thread::sleep_for(milliseconds(1));
    }
    return false;
}
