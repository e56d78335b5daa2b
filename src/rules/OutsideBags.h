#pragma once

struct ItemBase;

// Tell which items take no cell of a bag, so that a full bag still has room for them. All return false without a row.
namespace VurHotfixRunTime {

bool IsCounted(const ItemBase* row);  // the server keeps only their number
bool IsGem(const ItemBase* row);      // gems and treasure maps lie in packs of their own
bool IsTreasureMap(const ItemBase* row);
bool IsOutsideBags(const ItemBase* row);  // a counted item, gem, treasure map, money, experience or stamina

}  // namespace VurHotfixRunTime
