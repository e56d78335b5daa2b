#pragma once
#include "tables/catalogue/Followers.h"

namespace VurHotfixRunTime {

// A follower's level limit rises step by step, at most to the player's own limit. BreakthroughCost returns the price of
// a step; the first entry of the follower's prices pays for the step from 60 to 61.
constexpr int kFirstLevelLimit = 60;

inline const ::RetinueBase::Materials* BreakthroughCost(const ::RetinueBase& row, int limit, int mastersLimit) {
    const auto& prices = row.BreakthroughCost.material;
    const int last = std::min(mastersLimit - kFirstLevelLimit, static_cast<int>(prices.size())) - 1;
    return prices.empty() ? nullptr
                          : &prices[static_cast<size_t>(std::max(std::min(limit - kFirstLevelLimit, last), 0))];
}

}  // namespace VurHotfixRunTime
