#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

class ItemData;

// What lies behind an item's picture: it tells the quality, and sets late equipment apart.
struct ItemFrame {
    std::string atlas, sprite;

    static ItemFrame Of(const ItemData& item);
    static int QualityOf(const ItemData& item);  // of this very piece, if there is one
};

}  // namespace VurHotfixRunTime
