#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// The part of a name that a character may bear. Chinese characters are twice as wide as Latin ones; 13 units at most.
std::string CutName(const std::string& name);

}  // namespace VurHotfixRunTime
