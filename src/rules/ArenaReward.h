#pragma once
#include "tables/catalogue/Guild.h"

namespace VurHotfixRunTime {

// Returns the reward for a rank in the arena; none for a rank too low for any reward.
inline const ArenaRankRewardBase* ArenaRewardOf(int rank) {
    for (const auto& range : ArenaRankRewardBaseManager::instance().Rows())
        if (range.minRank <= rank && rank <= range.maxRank) return &range;
    return nullptr;
}

}  // namespace VurHotfixRunTime
