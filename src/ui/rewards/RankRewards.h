#pragma once
#include "engine/Format.h"
#include "rules/ItemPairs.h"
#include "rules/KnownItem.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// Shows the rewards for the places of a ranking: a row of the shared template RankReward for each span of places.
//
//   mRewards.Use(Find("RankRewardContent"), Find("RankReward"));          // in AfterInit
//   mRewards.Show(WorldBossRankRewardManager::instance().Rows());         // in AfterShow; Clear in BeforeClose
class RankRewards {
public:
    void Use(engine::Node* place, engine::Node* row) { mRows.Use(place, row); }
    // Shows the rows of a table with the columns minRank, maxRank, describe and rankReward; some tables also have
    // contribution, for the guild.
    template <class Table>
    void Show(const Table& table) {
        std::vector<Reward> rewards;
        for (const auto& row : table) {
            rewards.push_back({engine::Format(row.describe, row.minRank, row.maxRank), row.rankReward, {}});
            if constexpr (requires { row.contribution; })
                rewards.back().more = ItemPair{KnownItem::Contribution, row.contribution};
        }
        Show(std::move(rewards));
    }
    void Clear() { mItems.clear(); }

private:
    struct Reward {
        std::string places;
        int reward;  // a row of RewardBase
        std::optional<ItemPair> more;
    };
    void Show(std::vector<Reward> rewards);

    Rows mRows;
    std::vector<ItemBoxes> mItems;
};

}  // namespace VurHotfixRunTime
