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

// The player's four bags as the server keeps them: Box is the main one, Pack goes along on dungeon runs, Gharry is the
// run's carriage, Equipbar holds what is worn. A slot is known by its Index; the list keeps an order of its own.
class BagController final : public VurHotfixFramework::ControllerBase {
public:
    using SlotPtr = std::shared_ptr<const Msg::Slot>;
    using BagPtr = std::shared_ptr<const Msg::Bag>;
    using Slots = std::vector<std::shared_ptr<Msg::Slot>>;  // as messages hold them
    using ItemDataPtr = std::shared_ptr<ItemData>;

    void Reset() override;

    // ---- How many the player owns: of an item in all bags, or of a currency by its item's id.
    int64_t GetArticleNum(int id) const;
    int GetBagArticleNum(int id) const;  // in the main bag

    // ---- What is where; none or empty when there is no such thing.
    BagPtr GetBag(Msg::BagTag bagTag) const;
    bool IsFull(Msg::BagTag bagTag) const;
    SlotPtr GetBagArticleSlot(int id) const;  // the first of the main bag that holds the item
    SlotPtr GetBagItemSlot(Msg::BagTag bagTag, int index) const;
    ItemDataPtr GetBagItem(Msg::BagTag bagTag, int index) const;  // from the pool, like the next
    ItemDataPtr GetRoleEquipData(int part) const;                 // worn on this part of the body
    std::vector<SlotPtr> GetItemOfBagtypeAndMainType(Msg::BagTag bagTag, ItemMainType mainType) const;
    // The bag that holds this very slot.
    std::optional<Msg::BagTag> GetItemBagType(const Msg::Slot* slot) const;

    // ---- Requests. What an earlier one may have moved is not asked for (CellsInQuestion.h).
    void ReqBag(Msg::BagTag bagTag);
    void ReqBagUseItem(Msg::BagTag bagTag, int index, int num);
    void ReqBagTidy(Msg::BagTag bagTag);
    void ReqBagGather(bool isSave);  // of a run: the carriage into the pack, or leave it
    void ReqBagClickMove(Msg::BagTag srcBagTag, Msg::BagTag desBagTag, int srcIdx, bool all);
    void ReqBagDragMove(Msg::BagTag srcBagTag, Msg::BagTag desBagTag, int srcIdx, int desIdx);
    // False when it has to wait for an earlier answer.
    bool ReqBagSell(Msg::BagTag bagTag, std::vector<std::shared_ptr<Msg::SellData>> sellData);
    void ReqBagBagClean();
    bool ReqBagTakeOnEquip(int srcIdx, bool isInherit);
    void ReqBagTakeOffEquip(int srcIdx);  // as far as CheckTakeOff lets him
    bool CheckTakeOff() const;            // tells the player when the main bag is full
    void ReqEquipRecycle(Msg::BagTag bagTag, int srcIdx);
    bool ReqGemSynthetic(int gemId, int num);  // false while the last one is unanswered, like ReqBagExpand
    void ReqDarkGoldenCompose(int srcIdx);
    void ReqSupplementaryFood();
    void ReqItemLock(int index, bool isLock, Msg::BagTag bagTag);
    // One piece of equipment was looked at, or all that the main bag holds.
    void ReqBagRead(bool isSingle, int index = 0);
    bool ReqBagExpand(int size);
    void C2L_BagSettle();
    // For who is back in the town: whether loot waits that he has not sorted out. With none left the server's notice is
    // forgotten, lest it means what he packs for his next run; where only his provisions are, it is answered.
    bool CheckSettle();
    void C2L_SkinChange(int tmpId, int64_t rId, Msg::SkinOpt opt);  // rId: the follower, 0 for the player
    void C2L_SkinInfo();

    // ---- The main bag by tabs and slot index, for its page: built when it is shown, kept up with the updates.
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
    bool mHasFilledAway = false;  // while the player could not read it
    SendOnce mMixing{SendOnce::Tells::AtOnce}, mExpanding{SendOnce::Tells::AtOnce};
};

}  // namespace VurHotfixRunTime
