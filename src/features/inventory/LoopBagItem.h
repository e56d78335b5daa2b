#pragma once
#include "ui/items/ItemData.h"

namespace Msg {
enum class BagTag : int32_t;
}

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// What the player does with an item that lies in a cell of a bag or of the pack of gems: every page of the bag shows
// its items, and this is what their tips and buttons do.
class LoopBagItem {
public:
    using Item = std::shared_ptr<ItemData>;
    // Beside the touched cell. What may be done there depends on the bag: only the main one's pieces can be put on, and
    // nothing is sold out of a run.
    enum class Place { Bag, Run };
    static void ShowItemTips(engine::Node* cell, const Item& item, Msg::BagTag bagTag, Place place = Place::Bag);

    static bool IsNew(const ItemData& item);  // equipment that nobody has looked at
    static bool MaySell(const ItemData& item);
    static bool CheckSell(const ItemData& item);  // and tells the player why not

    static void Use(const Item& item, Msg::BagTag bagTag);
    // Asks how many, or whether it shall be at all.
    static void Sell(const Item& item, Msg::BagTag bagTag);
};

}  // namespace VurHotfixRunTime
