#pragma once
#include "engine/Task.h"

namespace VurHotfixRunTime {

// What the login asks of web servers. None when it fails, or takes longer than so many seconds.
engine::Task<std::optional<std::string>> Download(std::string url, int seconds = 5);

}  // namespace VurHotfixRunTime
