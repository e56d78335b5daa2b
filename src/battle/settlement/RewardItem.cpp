/*
 * Extends ItemBox with the marks of a loot cell; both methods set or hide their mark on every
 * call, since LootGrid reuses cells.
 */
#include "battle/settlement/RewardItem.h"

#include "engine/ui/Graphic.h"
#include "startup/basics/Utility.h"
#include "ui/pictures/AtlasHelper.h"

namespace VurHotfixRunTime {

using GameObj = Utility::GameObj;

void RewardItem::RefreshByData2(const std::shared_ptr<VurHotfixRunTime::ItemData>& itemData, bool isCar) {
    // An item without an ItemBase is shown as an empty cell, just like null.
    if (itemData && itemData->ItemBase)
        RefreshByData(itemData);
    else
        Clear();
    IsCar = isCar;
    GameObj::SetActive(GameObj::Find(ItemGo, "None"), isCar);
}

void RewardItem::RefreshCard(const std::string& sprite) {
    auto* mark = GameObj::Find<engine::Image>(ItemGo, "Week");
    GameObj::SetActive(mark, !sprite.empty());
    if (mark && !sprite.empty()) SetPicture(mark, AtlasHelper::PveInstanceFinish, sprite);
}

}  // namespace VurHotfixRunTime
