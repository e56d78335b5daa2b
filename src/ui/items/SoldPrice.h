#pragma once
#include "standard.h"

struct ItemBase;

namespace VurHotfixRunTime {

class ItemData;

// What one piece brings when it is sold, in the currency of its row. Equipment is dearer the better it is.
int64_t SoldPrice(const ::ItemBase& row, int quality);
int64_t SoldPrice(const ItemData& item);
// The item that the price is paid in: copper unless the row names another.
int SoldCurrency(const ::ItemBase& row);

// What nobody gives away by a slip: a rare, a strengthened piece of equipment, or one with a gem in it.
bool IsValuable(const ItemData& item);

}  // namespace VurHotfixRunTime
