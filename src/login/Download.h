#pragma once
#include "engine/Task.h"

namespace VurHotfixRunTime {

// Downloads a text from a web server. Returns none when that fails, takes longer than so many seconds,
// or brings a web page.
engine::Task<std::optional<std::string>> Download(std::string url, int seconds = 5);

}  // namespace VurHotfixRunTime
