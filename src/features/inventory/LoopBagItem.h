#pragma once
#include "ui/items/ItemData.h"

namespace Msg {
enum class BagTag : int32_t;
}

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// Does what the player can do with an item in a bag or in the pack of gems: all pages of the bag use these functions
// for their tips and buttons.
class LoopBagItem {
public:
    using Item = std::shared_ptr<ItemData>;
    enum class Place { Bag, Run };
    // Shows the item's tip beside the touched cell. Only pieces of the main bag can be put on, and nothing can be sold
    // during a run.
    static void ShowItemTips(engine::Node* cell, const Item& item, Msg::BagTag bagTag, Place place = Place::Bag);

    static bool IsNew(const ItemData& item);  // equipment that the player has not looked at
    static bool MaySell(const ItemData& item);
    static bool CheckSell(const ItemData& item);  // returns MaySell, and tells the player why not

    static void Use(const Item& item, Msg::BagTag bagTag);
    // Asks how many to sell, or whether to sell a piece of equipment at all.
    static void Sell(const Item& item, Msg::BagTag bagTag);
};

}  // namespace VurHotfixRunTime
