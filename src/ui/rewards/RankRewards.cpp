#include "ui/rewards/RankRewards.h"

#include "tables/catalogue/Items.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

void RankRewards::Show(std::vector<Reward> rewards) {
    mItems.clear();
    mRows.Clear();  // else the list would stay scrolled
    mRows.Fill(rewards, [this](engine::Node* row, const Reward& reward) {
        if (auto* places = row->Find<engine::Text>("Text")) places->SetText(reward.places);
        std::vector<ItemPair> items;
        if (const auto* known = RewardBaseManager::instance().FindOrLog(reward.reward))
            for (const auto& item : known->CommonItems.data) items.push_back({item.ItemID, item.Count});
        if (reward.more) items.push_back(*reward.more);
        mItems.emplace_back(row->Find("RewardGrid")).Show(items);
    });
}

}  // namespace VurHotfixRunTime
