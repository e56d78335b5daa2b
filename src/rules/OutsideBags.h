#pragma once

struct ItemBase;

// What takes no cell of a bag, however full it is. No row: none of that.
namespace VurHotfixRunTime {

bool IsCounted(const ItemBase* row);  // the server keeps a mere number
bool IsGem(const ItemBase* row);      // these and treasure maps lie in packs of their own
bool IsTreasureMap(const ItemBase* row);
bool IsOutsideBags(const ItemBase* row);  // any of them, money, or what changes the character at once

}  // namespace VurHotfixRunTime
