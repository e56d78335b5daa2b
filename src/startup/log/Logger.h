#pragma once
#include "engine/Format.h"

// Takes every line of the log, from any thread.
class IBaseLogger {
public:
    virtual ~IBaseLogger() = default;
    virtual void Log(const std::string& line) = 0;
    virtual void LogWarning(const std::string& line) = 0;
    virtual void LogError(const std::string& line) = 0;
};

// Writes lines to the log, at three levels. The format forms fill "{0}", "{1}" ... from their arguments. Safe to call
// from any thread.
class Logger {
public:
    static void Log(engine::FormatValue value);
    static void LogWarning(engine::FormatValue value);
    static void LogError(engine::FormatValue value);

    template <class... T>
    static void LogFormat(std::string_view format, const T&... arguments) {
        Log(engine::Format(format, arguments...));
    }
    template <class... T>
    static void LogWarningFormat(std::string_view format, const T&... arguments) {
        LogWarning(engine::Format(format, arguments...));
    }
    template <class... T>
    static void LogErrorFormat(std::string_view format, const T&... arguments) {
        LogError(engine::Format(format, arguments...));
    }

    // Logs what the server says, also on the log panel; main thread only. Does nothing while useLog is off.
    static void ServerLog(const std::string& message);
    static inline bool useLog = true;

    // Adds a logger, unless it is there already.
    static void AddLogger(std::shared_ptr<IBaseLogger> logger);
    static void RemoveLogger(const std::shared_ptr<IBaseLogger>& logger);

    // Returns the functions that led here, one a line, the innermost first.
    static std::string GetStack();
};

// Not in use: the log takes Logger::GetStack.
class LogUtility {
public:
    // Returns "Outermost()->...->Innermost()": the functions that led here, by their short names.
    static std::string GetStackTraceModelName();
};
