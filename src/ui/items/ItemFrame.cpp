#include "ui/items/ItemFrame.h"

#include "protocol/Items.h"
#include "rules/EquipRow.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Presentation.h"
#include "ui/items/ItemData.h"

namespace VurHotfixRunTime {

int ItemFrame::QualityOf(const ItemData& item) {
    if (item.Item && item.Item->TreasureData) return item.Item->TreasureData->Quality;
    if (item.Item && item.Item->EquipData) return item.Item->EquipData->Quality;
    return item.ItemBase ? item.ItemBase->quality : 0;
}

ItemFrame ItemFrame::Of(const ItemData& item) {
    const int quality = QualityOf(item);
    const auto* frame = ItemImageBaseManager::instance().Find(quality);
    const bool isEquip70 = frame && !frame->EquipBg70.empty() && item.Item && item.Item->EquipData &&
                           EquipRow::Find(item.ID(), quality).IsEquip70();
    if (isEquip70) return {"BuildingAltas3", frame->EquipBg70};
    return {"CommonImage", frame ? frame->bg : "box"};
}

}  // namespace VurHotfixRunTime
