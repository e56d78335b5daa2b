#include "engine/Log.h"

#include <spdlog/spdlog.h>

namespace engine {

namespace {
[[maybe_unused]] const auto logger = spdlog::default_logger();  // made before all that logs, so destroyed after it
std::mutex hookLock;
std::shared_ptr<std::function<void(LogLevel, const std::string&)>> logHook;
}  // namespace

void Log(LogLevel level, std::string_view message) {
    constexpr std::array levels{spdlog::level::info, spdlog::level::warn, spdlog::level::err};
    spdlog::log(levels[static_cast<size_t>(level)], "{}", message);
    std::shared_ptr<std::function<void(LogLevel, const std::string&)>> hook;
    {
        const std::lock_guard lock(hookLock);
        hook = logHook;
    }
    if (hook) (*hook)(level, std::string(message));
}

void SetLogHook(std::function<void(LogLevel, const std::string&)> hook) {
    const std::lock_guard lock(hookLock);
    logHook = hook ? std::make_shared<std::function<void(LogLevel, const std::string&)>>(std::move(hook)) : nullptr;
}

void RunGuarded(std::string_view name, const std::function<void()>& step) {
    try {
        step();
    } catch (const std::exception& error) {
        Log(LogLevel::Error, std::string(name) + ": " + error.what());
    } catch (...) {
        Log(LogLevel::Error, std::string(name) + ": an error without a text");
    }
}

}  // namespace engine
