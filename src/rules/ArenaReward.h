#pragma once
#include "tables/catalogue/Guild.h"

namespace VurHotfixRunTime {

// What a rank of the arena earns; none for those below all that are rewarded.
inline const ArenaRankRewardBase* ArenaRewardOf(int rank) {
    for (const auto& range : ArenaRankRewardBaseManager::instance().Rows())
        if (range.minRank <= rank && rank <= range.maxRank) return &range;
    return nullptr;
}

}  // namespace VurHotfixRunTime
