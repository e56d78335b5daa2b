#include "engine/Background.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/Log.h"

namespace engine {

// The program waits for the thread's work before it ends: the work may still use the log and other globals.
TEST(Background, ProgramEndsWhileWorkIsInHand) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto endAtWork = [] {
        static std::atomic<bool> isAtWork = false;
        const auto work = Background::Run<bool>([] {
            isAtWork = true;
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
            Log(LogLevel::Info, "slow");
            return std::fputs("work done", stderr) >= 0;
        });
        while (!isAtWork) std::this_thread::yield();
        std::exit(0);
    };
    EXPECT_EXIT(endAtWork(), testing::ExitedWithCode(0), "work done");
}

}  // namespace engine
