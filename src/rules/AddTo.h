#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Servers count with any numbers: a sum of them ends where an int does.
inline void AddTo(int& sum, int more) {
    using Limits = std::numeric_limits<int>;
    sum = static_cast<int>(std::clamp<int64_t>(int64_t{sum} + more, Limits::min(), Limits::max()));
}

}  // namespace VurHotfixRunTime
