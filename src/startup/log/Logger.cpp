#include "startup/log/Logger.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <unwind.h>

#include "engine/Log.h"
#include "startup/log/LoggerBehavior.h"

namespace {

// Never destroyed: threads may log to the very end.
std::mutex& loggersLock = *new std::mutex;
std::vector<std::shared_ptr<IBaseLogger>>& loggers = *new std::vector<std::shared_ptr<IBaseLogger>>;

void WriteToAll(engine::LogLevel level, const std::string& line) {
    std::vector<std::shared_ptr<IBaseLogger>> all;
    {
        const std::lock_guard lock(loggersLock);
        all = loggers;
    }
    for (const auto& logger : all) switch (level) {
            case engine::LogLevel::Info: logger->Log(line); break;
            case engine::LogLevel::Warning: logger->LogWarning(line); break;
            case engine::LogLevel::Error: logger->LogError(line); break;
        }
}

// Returns the names of the running functions, innermost first; "?" for those that the program does not export.
[[gnu::noinline]] std::vector<std::string> Frames() {
    std::vector<std::string> frames;
    _Unwind_Backtrace(
        [](_Unwind_Context* context, void* found) {
            const uintptr_t place = _Unwind_GetIP(context);
            if (!place) return _URC_END_OF_STACK;
            Dl_info info{};
            std::string name = "?";
            if (dladdr(reinterpret_cast<void*>(place - 1), &info) && info.dli_sname) {
                const std::unique_ptr<char, decltype(&std::free)> readable(
                    abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, nullptr), &std::free);
                name = readable ? readable.get() : info.dli_sname;
            }
            static_cast<std::vector<std::string>*>(found)->push_back(std::move(name));
            return _URC_NO_REASON;
        },
        &frames);
    // Drops Frames itself and its caller.
    frames.erase(frames.begin(), frames.begin() + std::min<ptrdiff_t>(2, std::ssize(frames)));
    return frames;
}

// Returns "Method" for "Space::Class::Method(int)".
std::string_view ShortName(std::string_view function) {
    function = function.substr(0, function.find_first_of("(<["));
    const size_t scope = function.rfind("::");
    return scope == std::string_view::npos ? function : function.substr(scope + 2);
}

}  // namespace

void Logger::Log(engine::FormatValue value) { engine::Log(engine::LogLevel::Info, value.Text()); }
void Logger::LogWarning(engine::FormatValue value) { engine::Log(engine::LogLevel::Warning, value.Text()); }
void Logger::LogError(engine::FormatValue value) { engine::Log(engine::LogLevel::Error, value.Text()); }

void Logger::ServerLog(const std::string& message) {
    if (!useLog) return;
    const std::string line = engine::Format("<color=yellow>{0}</color>", message);
    LoggerBehavior::Log(line, LoggerBehavior::LoggerType::Log);
    Log(line);
}

void Logger::AddLogger(std::shared_ptr<IBaseLogger> logger) {
    const std::lock_guard lock(loggersLock);
    if (!logger || std::ranges::find(loggers, logger) != loggers.end()) return;
    if (loggers.empty()) engine::SetLogHook(&WriteToAll);
    loggers.push_back(std::move(logger));
}

void Logger::RemoveLogger(const std::shared_ptr<IBaseLogger>& logger) {
    const std::lock_guard lock(loggersLock);
    std::erase(loggers, logger);
}

std::string Logger::GetStack() {
    std::string stack;
    for (const std::string& frame : Frames()) stack += frame + "\n";
    return stack;
}

std::string LogUtility::GetStackTraceModelName() {
    std::string chain;
    for (const std::string& frame : Frames()) {
        const std::string_view name = ShortName(frame);
        if (name == "?" || name == "ResponseWrite" || name == "ResponseWriteError") continue;
        chain = std::string(name) + "()" + (chain.empty() ? "" : "->") + chain;
    }
    return chain;
}
