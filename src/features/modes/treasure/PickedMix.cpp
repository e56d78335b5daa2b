#include "features/modes/treasure/PickedMix.h"

#include "protocol/Items.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Presentation.h"

namespace VurHotfixRunTime::Mixing {

static int KeyOf(const ItemData& item) {
    const auto* map = item.Item ? item.Item->TreasureData.get() : nullptr;
    return map && ItemImageBaseManager::instance().Find(map->Quality) ? map->Quality : item.ID();
}

// Finds the recipe for several maps of one quality, or for a single map with one kind of other material.
Mix Of(const std::vector<Picks::Pick>& picked) {
    Counts counts;
    int single = 0;
    for (const auto& [item, count] : picked) {
        const bool isSingle = !item->ItemBase || item->ItemBase->addNum < 2;
        single += isSingle;
        counts[KeyOf(*item)] += isSingle ? 1 : count;
    }
    const bool isOneKind = counts.size() == 1 && counts.begin()->second > 1;
    if (picked.size() < 2 || (!isOneKind && (single > 1 || counts.size() != 2))) return {};
    const auto* recipe = Find(counts.begin()->first, isOneKind ? 0 : counts.rbegin()->first);
    return recipe ? Mix{recipe, Times(*recipe, counts)} : Mix{};
}

}  // namespace VurHotfixRunTime::Mixing
