#pragma once
#include "protocol/Items.h"
#include "ui/items/ItemData.h"

namespace VurHotfixRunTime {

// Returns the data of a treasure map; null for any other item.
inline const Msg::TreasureData* TreasureOf(const ItemData* item) {
    return item && item->Item ? item->Item->TreasureData.get() : nullptr;
}

}  // namespace VurHotfixRunTime
