#pragma once
#include "standard.h"

struct ItemBase;

namespace Msg {
struct TreasureData;
}

namespace VurHotfixRunTime {

// Returns the price at which the player sells one piece of an item. Equipment of higher quality is dearer.
int64_t SoldPrice(const ::ItemBase& row, int quality);
// Returns the item that the price is paid in: copper unless the row names another.
int SoldCurrency(const ::ItemBase& row);
// Returns the price of a treasure map, which is dearer with each level and each quality.
int64_t SoldPrice(const Msg::TreasureData& map);

}  // namespace VurHotfixRunTime
