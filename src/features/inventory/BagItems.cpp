/*
 * Lays out a bag's slots as a list with one place per cell, so that gaps stay visible; a bag that
 * has not come gives an empty list.
 */
#include "features/inventory/BagItems.h"

#include "features/inventory/BagController.h"
#include "framework/Game.h"
#include "protocol/Bag.h"

namespace VurHotfixRunTime {

std::vector<std::shared_ptr<ItemData>> BagItems(Msg::BagTag bagTag) {
    std::vector<std::shared_ptr<ItemData>> items;
    const auto bag = Game::Get<BagController>().GetBag(bagTag);
    if (!bag) return items;
    items.resize(static_cast<size_t>(std::max(bag->CurSize, 0)));
    for (const auto& slot : bag->Info) {
        // An index outside 0 to CurSize - 1 would write past the list.
        if (!slot->Item || slot->Index < 0 || slot->Index >= bag->CurSize) continue;
        auto& item = items[static_cast<size_t>(slot->Index)] = std::make_shared<ItemData>();
        item->Init(std::shared_ptr<const Msg::Slot>(slot));
    }
    return items;
}

}  // namespace VurHotfixRunTime
