#pragma once
#include "framework/ControllerBase.h"
#include "framework/Records.h"
#include "framework/commands/SendOnce.h"
#include "startup/basics/Dictionary.h"

namespace Msg {
struct Bag;
struct L2C_BagUpdate;
struct SellData;
struct Slot;
enum class BagTag : int32_t;
enum class SkinOpt : int32_t;
}  // namespace Msg

namespace VurHotfixRunTime {

class ItemData;
enum class ItemMainType;

// The tabs of the bag's page.
enum class BagItemSortType { none = -1, all = 0, equip = 1, food = 2, fournitures = 3, supply = 4 };

// Keeps the player's four bags: Box is the main one, Pack goes along on dungeon runs, Gharry is the run's carriage,
// Equipbar holds what is worn. A slot is known by its Index, not by its place in the list.
class BagController final : public VurHotfixFramework::ControllerBase {
public:
    using SlotPtr = std::shared_ptr<const Msg::Slot>;
    using BagPtr = std::shared_ptr<const Msg::Bag>;
    using Slots = std::vector<std::shared_ptr<Msg::Slot>>;  // the type that messages use
    using ItemDataPtr = std::shared_ptr<ItemData>;

    void Reset() override;

    // ---- How many the player owns: of an item in all bags, or of a currency by its item's id.
    int64_t GetArticleNum(int id) const;
    int GetBagArticleNum(int id) const;  // counts only the main bag

    // ---- What lies in the bags; null or empty if there is no such bag or item
    BagPtr GetBag(Msg::BagTag bagTag) const;
    bool IsFull(Msg::BagTag bagTag) const;
    SlotPtr GetBagArticleSlot(int id) const;  // first slot of the main bag that holds the item
    SlotPtr GetBagItemSlot(Msg::BagTag bagTag, int index) const;
    ItemDataPtr GetBagItem(Msg::BagTag bagTag, int index) const;  // an ItemData from the pool, as in GetRoleEquipData
    ItemDataPtr GetRoleEquipData(int part) const;                 // the piece worn on this part of the body
    std::vector<SlotPtr> GetItemOfBagtypeAndMainType(Msg::BagTag bagTag, ItemMainType mainType) const;
    // Returns the bag that holds this very slot.
    std::optional<Msg::BagTag> GetItemBagType(const Msg::Slot* slot) const;

    // ---- Requests. None names a cell that an earlier request may have changed (CellsInQuestion.h).
    void ReqBag(Msg::BagTag bagTag);
    void ReqBagUseItem(Msg::BagTag bagTag, int index, int num);
    void ReqBagTidy(Msg::BagTag bagTag);
    void ReqBagGather(bool isSave);  // true: moves the best items of a run's pack and carriage into the pack
    void ReqBagClickMove(Msg::BagTag srcBagTag, Msg::BagTag desBagTag, int srcIdx, bool all);
    void ReqBagDragMove(Msg::BagTag srcBagTag, Msg::BagTag desBagTag, int srcIdx, int desIdx);
    // Sells items. Returns false, and sells nothing, while an earlier request about their cells is unanswered.
    bool ReqBagSell(Msg::BagTag bagTag, std::vector<std::shared_ptr<Msg::SellData>> sellData);
    void ReqBagBagClean();
    bool ReqBagTakeOnEquip(int srcIdx, bool isInherit);
    void ReqBagTakeOffEquip(int srcIdx);  // sent only when CheckTakeOff allows it
    bool CheckTakeOff() const;            // returns false and tells the player if the main bag is full
    void ReqEquipRecycle(Msg::BagTag bagTag, int srcIdx);
    bool ReqGemSynthetic(int gemId, int num);  // returns false while its last request is unanswered, like ReqBagExpand
    void ReqDarkGoldenCompose(int srcIdx);
    void ReqSupplementaryFood();
    void ReqItemLock(int index, bool isLock, Msg::BagTag bagTag);
    // Tells the server that the player has seen one piece of equipment, or all in the main bag.
    void ReqBagRead(bool isSingle, int index = 0);
    bool ReqBagExpand(int size);
    void C2L_BagSettle();
    // Returns false when a player back in the town has loot to sort out. Else lets the server settle a pack that holds
    // only provisions, and forgets its notice: items packed for the next run are no loot.
    bool SettleUnlessLoot();
    void C2L_SkinChange(int tmpId, int64_t rId, Msg::SkinOpt opt);  // rId: the follower, 0 for the player
    void C2L_SkinInfo();

    // ---- The main bag by tab and slot index, for its page. RefreshBag sorts it all, RefreshDate only changed slots.
    void RefreshBag();
    void RefreshBagItem(const ItemDataPtr& itemData);
    void RefreshDate(const Slots& slots);
    Dictionary<BagItemSortType, Dictionary<int, ItemDataPtr>> BagItemSort;

private:
    struct Replies;
    void Apply(const Msg::L2C_BagUpdate& update);
    void MarkOld(const std::vector<int>& indices);
    const Slots& SlotsOf(Msg::BagTag bagTag) const;

    Dictionary<Msg::BagTag, std::shared_ptr<Msg::Bag>> BagData;
    bool mIsToSettle = false;
    bool mHasFilledAway = false;  // the player was not told yet that his main bag is full
    SendOnce mMixing{SendOnce::Tells::AtOnce}, mExpanding{SendOnce::Tells::AtOnce};
};

}  // namespace VurHotfixRunTime
