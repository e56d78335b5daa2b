#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Cuts a typed name to at most 13 units. Chinese characters count as two units, Latin ones as one.
std::string CutName(const std::string& name);
// Returns whether a name has only Chinese characters, Latin letters and digits.
bool IsPlainName(std::string_view name);

}  // namespace VurHotfixRunTime
