#pragma once
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

// A cell of a run's loot. It may be empty, lie in the carriage (the mark "None"), or stand on a place that a card adds
// to the pack (the picture "Week").
class RewardItem final : public ItemBox {
public:
    // Shows this item; null: an empty cell.
    void RefreshByData2(const std::shared_ptr<VurHotfixRunTime::ItemData>& itemData, bool isCar);
    // Shows the mark of the card that adds this place; empty: no card does.
    void RefreshCard(const std::string& sprite);
    bool IsCar = false;
};

}  // namespace VurHotfixRunTime
