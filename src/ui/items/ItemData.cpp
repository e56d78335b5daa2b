#include "ui/items/ItemData.h"

#include "protocol/Bag.h"
#include "protocol/ItemSysCount.h"
#include "protocol/Items.h"
#include "rules/EquipRow.h"
#include "rules/SoldPrice.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Equipment.h"
#include "tables/catalogue/Items.h"

namespace VurHotfixRunTime {

std::shared_ptr<ItemData> ItemData::Spawn() { return Game::PoolMgr().GetObjectPool<ItemData>().Spawn(); }

void ItemData::Unspawn(std::shared_ptr<ItemData>& item) {
    Game::PoolMgr().GetObjectPool<ItemData>().Unspawn(std::exchange(item, nullptr));
}

void ItemData::OnUnspawn() {
    Item = nullptr;
    ItemBase = nullptr;
    slot = nullptr;
    Overdue = nullptr;
    SysItemSlot = nullptr;
    Count = Effect = Type = Quality = Level = Part = 0;  // the next Init may not set all of them
    Index = StrengthenLevel = -1;
}

void ItemData::Init(int itemID) {
    ItemBase = ItemBaseManager::instance().Find(itemID);
    if (!ItemBase) {
        Logger::LogErrorFormat("找不到对应的物品表 ID = {0}", itemID);
        return;
    }
    StrengthenLevel = 0;
    Quality = ItemBase->quality;
}

void ItemData::Init(int itemID, int count) {
    Init(itemID);
    Count = count;
}

void ItemData::Init(const std::shared_ptr<Msg::ItemData>& reward) {
    if (!reward || !reward->Item) return;
    Init(reward->Item->ItemId, reward->Count);
    auto own = std::make_shared<Msg::Slot>();
    own->Item = Item = reward->Item;
    slot = std::move(own);
    InitEquip();
}

void ItemData::Init(std::shared_ptr<const Msg::Slot> bagSlot) {
    if (!bagSlot || !bagSlot->Item) return;
    slot = bagSlot;
    Item = bagSlot->Item;
    if (Item->FoodData) Overdue = Item->FoodData;
    Init(Item->ItemId, bagSlot->Count);
    Index = bagSlot->Index;
    InitEquip();
}

void ItemData::Init(const std::shared_ptr<const Msg::SysItemSlot>& packSlot) {
    if (!packSlot || !packSlot->Item) return;
    Item = packSlot->Item;
    SysItemSlot = packSlot;
    Init(Item->ItemId, packSlot->Count);
    if (const auto* gem = GemBaseManager::instance().Find(Item->ItemId)) Level = gem->gemLevel;
}

void ItemData::InitEquip() {
    if (!Item->EquipData) {
        if (ItemBase) Quality = ItemBase->quality;
        Level = 0;
        return;
    }
    StrengthenLevel = Item->EquipData->Slv;
    Quality = Item->EquipData->Quality;
    if (const auto row = EquipRow::Find(Item->ItemId, Quality)) {
        Part = row.Part();
        Level = row.LevelLimit();
    }
}

int ItemData::ID() const { return ItemBase ? ItemBase->itemId : -1; }
int ItemData::MainType() const { return ItemBase ? ItemBase->mainType : 0; }
int ItemData::SubType() const { return ItemBase ? ItemBase->subType : 0; }

int64_t SoldPrice(const ItemData& item) { return item.ItemBase ? SoldPrice(*item.ItemBase, item.Quality) : 0; }

bool IsValuable(const ItemData& item) {
    constexpr int kRare = 4;
    const Msg::EquipData* piece = item.Item ? item.Item->EquipData.get() : nullptr;
    return piece && (piece->Quality >= kRare || piece->Slv > 0 ||
                     std::ranges::any_of(piece->GemInfo, [](const auto& gem) { return gem && gem->GemId != 0; }));
}

}  // namespace VurHotfixRunTime
