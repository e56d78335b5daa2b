#pragma once
#include "ui/items/ItemData.h"

namespace Msg {
enum class BagTag : int32_t;
}

namespace VurHotfixRunTime {

// What lies in a bag, each item at the place of its cell; none where a cell is empty.
std::vector<std::shared_ptr<ItemData>> BagItems(Msg::BagTag bagTag);

}  // namespace VurHotfixRunTime
