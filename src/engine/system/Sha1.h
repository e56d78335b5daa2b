#pragma once
#include "standard.h"

namespace engine {

// In hexadecimal digits, upper case.
std::string Sha1(std::string_view bytes);

}  // namespace engine
