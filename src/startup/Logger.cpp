#include "startup/Logger.h"

#include "engine/Log.h"

void Logger::Log(engine::FormatValue value) { engine::Log(engine::LogLevel::Info, value.Text()); }
void Logger::LogWarning(engine::FormatValue value) { engine::Log(engine::LogLevel::Warning, value.Text()); }
void Logger::LogError(engine::FormatValue value) { engine::Log(engine::LogLevel::Error, value.Text()); }
