#include <gtest/gtest.h>
#include <unistd.h>

#include <csignal>

#include "standard.h"

// Prints the name of a test that does not end in time, and ends the program, so that no test waits for ever.
namespace {

constexpr int kSeconds = 300;  // enough even with sanitizers on a busy machine

std::string message;

void Stop(int) {
    if (write(STDERR_FILENO, message.data(), message.size()) < 0) _exit(2);
    std::abort();
}

class TimeLimit : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo& test) override {
        message = std::string("\n[  FAILED  ] ") + test.test_suite_name() + "." + test.name() + " did not end within " +
                  std::to_string(kSeconds) + " seconds\n";
        std::signal(SIGALRM, Stop);
        alarm(kSeconds);
    }
    void OnTestEnd(const testing::TestInfo&) override { alarm(0); }
};

const bool sWatching = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new TimeLimit);
    return true;
}();

}  // namespace
