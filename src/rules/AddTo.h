#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Adds to a sum without overflow: servers send any numbers, so the sum stops at the largest or smallest int.
inline void AddTo(int& sum, int more) {
    using Limits = std::numeric_limits<int>;
    sum = static_cast<int>(std::clamp<int64_t>(int64_t{sum} + more, Limits::min(), Limits::max()));
}

}  // namespace VurHotfixRunTime
