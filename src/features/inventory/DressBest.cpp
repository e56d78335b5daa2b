#include "features/inventory/DressBest.h"

#include "protocol/Items.h"
#include "startup/basics/Dictionary.h"

namespace VurHotfixRunTime {

namespace {

std::pair<int, int> Worth(const ItemData& item) {
    constexpr int kFirstOrnament = 7;
    const Msg::EquipData* piece = item.Item ? item.Item->EquipData.get() : nullptr;
    if (!piece) return {};
    return item.Part >= kFirstOrnament ? std::pair(piece->Slv, piece->Quality) : std::pair(piece->FightVal, 0);
}

}  // namespace

std::vector<std::shared_ptr<ItemData>> DressBest(const std::vector<std::shared_ptr<ItemData>>& worn,
                                                 const std::vector<std::shared_ptr<ItemData>>& candidates) {
    Dictionary<int, std::shared_ptr<ItemData>> now, best;
    for (const auto& item : worn)
        if (item->Part) now.Set(item->Part, item);
    for (const auto& item : candidates) {
        if (!item->Part) continue;
        const auto& rival = best.Contains(item->Part) ? best.Get(item->Part) : now.Get(item->Part);
        if (!rival || Worth(*item) > Worth(*rival)) best.Set(item->Part, item);
    }
    return best.Values();
}

}  // namespace VurHotfixRunTime
