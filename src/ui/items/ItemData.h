#pragma once
#include "framework/Game.h"
#include "framework/objects/ObjectPoolManager.h"
#include "rules/ItemMainType.h"

struct ItemBase;

namespace Msg {
struct FoodData;
struct Item;
struct ItemData;
struct Slot;
struct SysItemSlot;
}  // namespace Msg

namespace VurHotfixRunTime {

// One item as windows show it: what the server sent about it together with its table rows. It stands in src/ui because
// every cell shows one; the bag, the shops and the rewards fill it.
//
//   auto item = ItemData::Spawn();                 // from the pool; give it back with Unspawn, or just drop it
//   item->Init(slot);
//
// Each Init sets only the fields for which its source has a value.
class ItemData : public IPoolObject {
public:
    static std::shared_ptr<ItemData> Spawn();
    static void Unspawn(std::shared_ptr<ItemData>& item);  // gives the item back and sets the pointer to null

    void Init(int itemID);
    void Init(int itemID, int count);
    void Init(const std::shared_ptr<Msg::ItemData>& reward);
    void Init(std::shared_ptr<const Msg::Slot> bagSlot);
    void Init(const std::shared_ptr<const Msg::SysItemSlot>& packSlot);

    int ID() const;        // -1 without a row of ItemBase
    int MainType() const;  // 0 without a row of ItemBase
    int SubType() const;
    bool IsEquip() const { return MainType() == static_cast<int>(ItemMainType::Equip); }

    void OnUnspawn() override;

    std::shared_ptr<const Msg::Slot> slot;  // the item's cell in the bag; for a reward, a new cell outside the bag
    std::shared_ptr<Msg::Item> Item;
    const ::ItemBase* ItemBase = nullptr;
    int Count = 0;
    int Effect = 0, Type = 0;  // unused
    int Index = -1;            // the cell's place in its bag; shops number their goods with it
    int StrengthenLevel = -1;
    int Quality = 0;
    int Level = 0;  // the level that equipment needs, or a gem's own
    int Part = 0;   // the part of the body that equipment is for
    std::shared_ptr<Msg::FoodData> Overdue;
    std::shared_ptr<const Msg::SysItemSlot> SysItemSlot;

private:
    void InitEquip();
};

// Returns the price at which the player sells one piece of the item (rules/SoldPrice.h).
int64_t SoldPrice(const ItemData& item);
// Returns whether the player must not lose an item by mistake: equipment that is rare, strengthened or has a gem in it.
bool IsValuable(const ItemData& item);

}  // namespace VurHotfixRunTime
