#pragma once
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

// A cell of a run's loot: it may be empty, lie in the carriage (the mark "None"), or stand on a place that a card adds
// to the pack (the picture "Week").
class RewardItem final : public ItemBox {
public:
    // Without an item it is empty.
    void RefreshByData2(const std::shared_ptr<VurHotfixRunTime::ItemData>& itemData, bool isCar);
    // The mark of the card; empty: the place is nobody's gift.
    void RefreshCard(const std::string& sprite);
    bool IsCar = false;
};

}  // namespace VurHotfixRunTime
