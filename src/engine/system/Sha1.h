#pragma once
#include "standard.h"

namespace engine {

// Returns the digest in hexadecimal digits, upper case.
std::string Sha1(std::string_view bytes);

}  // namespace engine
