/*
 * Shows an item tip for a touched currency, spawning the ItemData on first use and filling it anew
 * for each touch.
 */
#include "features/hub/MoneyTips.h"

#include "ui/items/ItemData.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

void MoneyTips::Show(engine::Node* touched, int itemId) {
    if (!mTipsItemData) mTipsItemData = ItemData::Spawn();
    mTipsItemData->Init(itemId);
    TipsHelper::ShowItemTips(touched, mTipsItemData, OpenBuildingType::Store);
}

void MoneyTips::Clear() {
    if (mTipsItemData) ItemData::Unspawn(mTipsItemData);
}

}  // namespace VurHotfixRunTime
