#pragma once
#include "standard.h"

namespace engine {

enum class LogLevel { Info, Warning, Error };

// Writes one line; safe from any thread.
void Log(LogLevel level, std::string_view message);
// Is handed every line as well, on the thread that writes it. None takes it off.
void SetLogHook(std::function<void(LogLevel, const std::string& message)> hook);

// Runs a step of a frame; an error that leaves it is logged with the name, so that one fault costs one action.
void Guarded(std::string_view name, const std::function<void()>& step);

}  // namespace engine
