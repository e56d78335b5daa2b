#pragma once
#include "framework/ControllerBase.h"
#include "framework/commands/SendOnce.h"
#include "startup/basics/Dictionary.h"

struct ItemBase;

namespace Msg {
struct ItemData;
struct ItemSysCount;
struct L2C_ItemSysPackUpdate;
struct SysItemSlot;
struct SysPackSellData;
enum class SysItemBagTag : int32_t;
}  // namespace Msg

namespace VurHotfixRunTime {

class ItemData;

// Keeps what the player holds outside his bags: bare counts (fragments and the like), and two packs of single items,
// the gems and the treasures, each item under a number that the server gives it.
class ItemSysCountController final : public VurHotfixFramework::ControllerBase {
public:
    using SlotPtr = std::shared_ptr<const Msg::SysItemSlot>;
    using Items = std::vector<std::shared_ptr<Msg::ItemData>>;

    void Update(float deltaTime) override;
    void Reset() override;

    // ---- Counted items
    int ItemSysCount(int itemId) const { return ItemSysCounts.Get(itemId); }
    // Fills result with the counted items of some types: bit N of the mask stands for the value N of ItemBase::subType.
    void TryGetSlotByType(uint32_t typeMask, Dictionary<const ItemBase*, int>& result) const;

    // ---- Packs of gems and treasures
    int GetArticleNum(Msg::SysItemBagTag bagTag, int id) const;
    int GetBagCount(Msg::SysItemBagTag bagTag) const;
    SlotPtr GetSysItem(Msg::SysItemBagTag bagTag, int position) const;
    SlotPtr GetSysItem(Msg::SysItemBagTag bagTag, int64_t idx) const;
    std::vector<SlotPtr> GetItemOfBagtype(Msg::SysItemBagTag bagTag) const;
    SlotPtr StackOf(const ItemData& gem) const;  // the gem's slot; null if other gems lie there now

    // ---- Special rewards of the last run. They are dropped five seconds after the last GetCopyInfoItems.
    const std::optional<Items>& CopyInfoItems() const { return mCopyInfoItems; }
    void GetCopyInfoItems(Items& items);

    // ---- Requests
    void ReqItemSysCount();
    void ReqSysDarkGoldenCompose(int itemId);
    void ReqSysItemPack(Msg::SysItemBagTag bagTag);
    // Sell items. Return false, and sell nothing, while an earlier sale is unanswered.
    bool ReqItemSysCountSell(int itemId, int count);
    bool ReqItemSysPackSell(Msg::SysItemBagTag bagTag, std::vector<std::shared_ptr<Msg::SysPackSellData>> sellData);
    bool ReqItemSysExchangeSell(std::vector<std::shared_ptr<Msg::ItemSysCount>> itemSysCounts);

private:
    struct Replies;
    void Apply(const Msg::L2C_ItemSysPackUpdate& update);

    using Pack = Dictionary<int64_t, SlotPtr>;
    const Pack& PackOf(Msg::SysItemBagTag bagTag) const;
    void DropCopyInfo();

    Dictionary<int, int> ItemSysCounts;
    Dictionary<Msg::SysItemBagTag, Pack> SysItemSlots;
    SendOnce mTrade{SendOnce::Tells::AtOnce};  // sales and exchanges, one at a time
    std::optional<Items> mCopyInfoItems;
    bool ClernItem = false;  // the special rewards were taken, and will be dropped
    float ClernTime = 0;
};

}  // namespace VurHotfixRunTime
