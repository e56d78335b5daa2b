#pragma once
#include <numeric>

#include "standard.h"

namespace VurHotfixRunTime {

// Returns the price of a meal for the whole formation: for its hunger, and for the average pressure of its members.
inline int MealCost(int satiation, const std::vector<int>& pressures, int perPressure, int perHunger) {
    const int sum = std::accumulate(pressures.begin(), pressures.end(), 0);
    const int count = std::max(static_cast<int>(pressures.size()), 1);
    const int average = (sum + count - 1) / count;  // rounded up
    return std::max(100 - satiation, 0) * perHunger + perPressure * average;
}

}  // namespace VurHotfixRunTime
