#include "startup/log/Logger.h"

#include <gtest/gtest.h>

namespace {

struct Lines : IBaseLogger {
    void Log(const std::string& line) override { all += "i:" + line + "\n"; }
    void LogWarning(const std::string& line) override { all += "w:" + line + "\n"; }
    void LogError(const std::string& line) override { all += "e:" + line + "\n"; }
    std::string all;
};

}  // namespace

[[gnu::noinline]] std::string WhoCalls() { return LogUtility::GetStackTraceModelName() + "!"; }

TEST(Logger, TellsEveryLoggerOnce) {
    const auto lines = std::make_shared<Lines>();
    Logger::AddLogger(lines);
    Logger::AddLogger(lines);
    Logger::AddLogger(nullptr);
    Logger::LogFormat("{0}:{1} {2}", "host", 80, true);
    Logger::LogWarning(1.5f);
    Logger::LogErrorFormat("{1}", 1);
    Logger::RemoveLogger(lines);
    Logger::Log("later");
    EXPECT_EQ(lines->all, "i:host:80 True\nw:1.5\ne:{1}\n");
}

TEST(Logger, NamesTheFunctionsThatLedHere) {
    EXPECT_TRUE(WhoCalls().ends_with("->TestBody()->WhoCalls()!")) << WhoCalls();
}
