#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Returns the parts of "a,b,c". They are views into the text, which has to outlive them.
std::vector<std::string_view> Split(std::string_view text, char separator);

}  // namespace VurHotfixRunTime
