#pragma once
#include "standard.h"

struct ItemBase;

namespace Msg {
struct TreasureData;
}

namespace VurHotfixRunTime {

// What one piece brings when it is sold, in the currency of its row. Equipment is dearer the better it is.
int64_t SoldPrice(const ::ItemBase& row, int quality);
// The item that the price is paid in: copper unless the row names another.
int SoldCurrency(const ::ItemBase& row);
// Of a treasure map, which is dearer with each level and each quality.
int64_t SoldPrice(const Msg::TreasureData& map);

}  // namespace VurHotfixRunTime
