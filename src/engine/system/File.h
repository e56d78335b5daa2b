#pragma once
#include "standard.h"

namespace engine {

// Reads a whole file; returns none when it cannot be read.
std::optional<std::string> ReadFile(const std::string& path);
// Replaces the file in one step: whoever reads it, also after a crash, finds the old bytes or all the new ones. Makes
// missing folders. Throws std::runtime_error and leaves the old file when it cannot.
void WriteFile(const std::string& path, std::string_view bytes);

}  // namespace engine
