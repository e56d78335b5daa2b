#pragma once
#include "standard.h"

struct ItemBase;

namespace Msg {
struct TreasureData;
}

namespace VurHotfixRunTime {

// Returns what one piece of an item brings when it is sold. Equipment is dearer the better it is.
int64_t SoldPrice(const ::ItemBase& row, int quality);
// The item that the price is paid in: copper unless the row names another.
int SoldCurrency(const ::ItemBase& row);
// Returns the price of a treasure map, which is dearer with each level and each quality.
int64_t SoldPrice(const Msg::TreasureData& map);

}  // namespace VurHotfixRunTime
