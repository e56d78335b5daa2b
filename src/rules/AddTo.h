#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Adds without overflow: servers send any numbers, so the sum stops where an int ends.
inline void AddTo(int& sum, int more) {
    using Limits = std::numeric_limits<int>;
    sum = static_cast<int>(std::clamp<int64_t>(int64_t{sum} + more, Limits::min(), Limits::max()));
}

}  // namespace VurHotfixRunTime
