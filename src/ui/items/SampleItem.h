#pragma once
#include "protocol/Items.h"

namespace VurHotfixRunTime {

// Makes an item as replies contain it, for the sample values of windows.
inline std::shared_ptr<Msg::ItemData> SampleItem(int id, int count = 1) {
    auto item = std::make_shared<Msg::ItemData>();
    item->Item = std::make_shared<Msg::Item>();
    item->Item->ItemId = id;
    item->Count = count;
    return item;
}

}  // namespace VurHotfixRunTime
