#include "rules/OutsideBags.h"

#include "rules/ItemMainType.h"
#include "rules/Money.h"
#include "tables/catalogue/Items.h"

namespace VurHotfixRunTime {

static bool IsKind(const ItemBase* row, ItemMainType kind) { return row && row->mainType == static_cast<int>(kind); }

bool IsCounted(const ItemBase* row) {
    return IsKind(row, ItemMainType::Fragment) ||
           (row && (row->itemId == KnownItem::KeepsakeTicket || row->itemId == KnownItem::EventPoints));
}

bool IsGem(const ItemBase* row) { return IsKind(row, ItemMainType::Gemstone); }

bool IsTreasureMap(const ItemBase* row) {
    constexpr int kTreasureMap = 20;  // the sub type of treasure maps
    return IsKind(row, ItemMainType::Prop) && row->subType == kTreasureMap;
}

bool IsOutsideBags(const ItemBase* row) {
    return row && (MoneyOf(row->itemId) || row->itemId == KnownItem::Experience || row->itemId == KnownItem::Stamina ||
                   IsCounted(row) || IsGem(row) || IsTreasureMap(row));
}

}  // namespace VurHotfixRunTime
