#pragma once
#include "engine/Format.h"

// The one front for log lines, at three levels. The format forms fill "{0}", "{1}" ... from their arguments.
// Safe to call from any thread.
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
};
