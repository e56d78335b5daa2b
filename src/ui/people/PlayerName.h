#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// A name as a player may type it. Chinese characters are twice as wide as Latin ones; 13 units at most stay.
std::string CutName(const std::string& name);
// Only Chinese characters, Latin letters and digits.
bool IsPlainName(std::string_view name);

}  // namespace VurHotfixRunTime
