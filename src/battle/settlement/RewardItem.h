#pragma once
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

// Shows a cell of a run's loot. The node "None" marks a cell of the carriage; the picture "Week" marks a place that a
// bought card adds to the pack.
class RewardItem final : public ItemBox {
public:
    // Shows this item; null: an empty cell.
    void RefreshByData2(const std::shared_ptr<VurHotfixRunTime::ItemData>& itemData, bool isCar);
    // Shows the mark of the card that adds this place; empty: no card does.
    void RefreshCard(const std::string& sprite);
    bool IsCar = false;
};

}  // namespace VurHotfixRunTime
