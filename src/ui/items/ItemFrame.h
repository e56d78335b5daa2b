#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

class ItemData;

// The frame behind an item's picture: it shows the quality, and sets level-70 equipment apart.
struct ItemFrame {
    std::string atlas, sprite;

    static ItemFrame Of(const ItemData& item);
    static int QualityOf(const ItemData& item);  // the piece's own quality, otherwise its table row's
};

}  // namespace VurHotfixRunTime
