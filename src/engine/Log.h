#pragma once
#include "standard.h"

namespace engine {

enum class LogLevel { Info, Warning, Error };

// Writes one line; safe from any thread.
void Log(LogLevel level, std::string_view message);
// Sets a function that also gets every line, on the thread that writes the line; an empty one removes it.
void SetLogHook(std::function<void(LogLevel, const std::string& message)> hook);

// Runs a step of a frame. Logs an error that leaves the step, with the name, so that the frame's other steps still run.
void RunGuarded(std::string_view name, const std::function<void()>& step);

}  // namespace engine
