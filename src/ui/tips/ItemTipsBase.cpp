/*
 * Fills the part that item tips have in common from the data InitData has kept. InitData must run
 * before the window is shown, for AfterShow reads the item from it. Without an item or its table
 * row the template's own contents stay as they are.
 */
#include "ui/tips/ItemTipsBase.h"

#include "engine/ui/Graphic.h"
#include "protocol/Items.h"
#include "rules/EquipRow.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Presentation.h"
#include "ui/items/ItemData.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

void ItemTipsBase::InitData(std::shared_ptr<ItemData> itemData, OpenBuildingType OpType, engine::Node* aimsObj) {
    mItemData = std::move(itemData);
    mBuildingType = OpType;
    mAimsObj = aimsObj;
}

void ItemTipsBase::AfterShow() {
    if (!mItemData || !mItemData->ItemBase) return;
    const ::ItemBase& row = *mItemData->ItemBase;
    const auto* item = mItemData->Item.get();
    // The quality of the very piece goes before the table's: a treasure's first, then an
    // equipment's, and the row's own for the rest.
    const int quality = item && item->TreasureData ? item->TreasureData->Quality
                        : item && item->EquipData  ? item->EquipData->Quality
                                                   : row.quality;
    engine::Node* head = Find("ItemInfo");
    SetIcon("ItemIcon", EIconType::Item, row.icon, head);
    // A quality without a frame leaves the background alone. EquipRow is asked only about
    // equipment whose frame has a picture of its own for it.
    if (const auto* frame = CommonHelper::GetItemImageBase(quality)) {
        const bool isEquip70 =
            item && item->EquipData && !frame->EquipBg70.empty() && EquipRow::Find(row.itemId, quality).IsEquip70();
        SetPicture("Bg", isEquip70 ? "BuildingAltas3" : "CommonImage", isEquip70 ? frame->EquipBg70 : frame->bg, head);
    }
    SetText("NameText", row.name, head);
    SetText("ItemDesc", row.description);
}

}  // namespace VurHotfixRunTime
