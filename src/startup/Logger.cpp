#include "startup/Logger.h"

#include <spdlog/spdlog.h>

void Logger::Log(engine::FormatValue value) { spdlog::info("{}", value.Text()); }
void Logger::LogWarning(engine::FormatValue value) { spdlog::warn("{}", value.Text()); }
void Logger::LogError(engine::FormatValue value) { spdlog::error("{}", value.Text()); }
