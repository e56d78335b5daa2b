#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

constexpr int kFullPrice = 10;  // discounts are written in tenths of the full price

// Returns the price with this discount: 8 leaves 80 percent.
constexpr int64_t Discounted(int64_t price, int discount) { return price * discount / kFullPrice; }

}  // namespace VurHotfixRunTime
