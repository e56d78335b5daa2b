#pragma once
#include "standard.h"

namespace ElementFramework {

std::string Gzip(std::string_view text);
// Throws std::runtime_error when it is no such stream, or holds more than that.
std::string Gunzip(std::string_view stream, size_t most);

}  // namespace ElementFramework
