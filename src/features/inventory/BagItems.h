#pragma once
#include "ui/items/ItemData.h"

namespace Msg {
enum class BagTag : int32_t;
}

namespace VurHotfixRunTime {

// Returns a bag's items, each at the place of its cell; null for empty cells.
std::vector<std::shared_ptr<ItemData>> BagItems(Msg::BagTag bagTag);

}  // namespace VurHotfixRunTime
