#include "features/inventory/ItemSysCountController.h"

#include "features/equipment/DarkGoldenController.h"
#include "features/inventory/BagWndEvent.h"
#include "features/inventory/CellsInQuestion.h"
#include "features/inventory/ItemSysEvents.h"
#include "framework/Records.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/ItemSysCountCommands.h"
#include "protocol/Items.h"
#include "rules/AddTo.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Items.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/items/ItemData.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

using Msg::SysItemBagTag;

namespace {

const AtLogin<L2C_RspItemSysCount, &ItemSysCountController::ReqItemSysCount> sItemSysCountAtLogin{7};

constexpr float kKeepTaken = 5;  // seconds until taken rewards are dropped
constexpr int kSold = 277;       // id of a text
}  // namespace

struct ItemSysCountController::Replies {
    static inline const Handlers sAll{
        On<L2C_RspItemSysCount>{[](ItemSysCountController& me, const auto& reply) {
            me.ItemSysCounts.Clear();
            for (const auto& item : reply.ItemCount)
                if (item->Count > 0) me.ItemSysCounts.Set(item->ItemId, item->Count);
            Game::Get<DarkGoldenController>().SynthesisRemind();
            Game::EventMgr().Fire(ItemSysCountEvent{});
            Game::EventMgr().FireOnce(OwnedEvent{});
        }},
        On<L2C_RspItemSysCountUpdate>{[](ItemSysCountController& me, const auto& push) {
            if (push.Count != 0)
                me.ItemSysCounts.Set(push.ItemId, push.Count);
            else
                me.ItemSysCounts.Remove(push.ItemId);
            Game::EventMgr().Fire(ItemSysCountUpdateEvent{push.ItemId});
            Game::EventMgr().FireOnce(OwnedEvent{});
        }},
        // A pack may come in several replies. Add keeps slots that an update brought between the replies.
        On<L2C_RspSysItemPack>{[](ItemSysCountController& me, const auto& reply) {
            Pack& pack = me.SysItemSlots[reply.BagTag];
            for (const auto& slot : reply.Slot)
                if (slot->Item) pack.Add(slot->Idx, slot);
            Game::EventMgr().Fire(ItemSysPackUpdateEvent{reply.BagTag});
        }},
        On<L2C_RspItemSysPackUpdate>{[](ItemSysCountController& me, const auto& push) { me.Apply(push); }},
        // Tells the player the price. Another message removes the sold items.
        On<L2C_RspItemSysCountSell>{
            [](ItemSysCountController&, const auto& reply) { TipsWnd::ShowText(kSold, reply.Count); }},
        On<L2C_RspItemSysPackSell>{[](ItemSysCountController&, const auto& reply) {
            Game::EventMgr().Fire(BagWndEvent::BagSell{});
            TipsWnd::ShowText(kSold, reply.Count);
        }},
        On<L2C_ItemSysExchangeSell>{
            [](ItemSysCountController&, const auto& reply) { RewardItemWnd::ShowRewards(reply.Items); }},
        On<L2C_RspSysDarkGoldenCompose>{
            [](ItemSysCountController&, const auto& reply) { RewardItemWnd::ShowRewards(reply.Oitem); }},
        On<L2C_RspItemSysPackCopyInfo>{[](ItemSysCountController& me, const auto& push) {
            me.mCopyInfoItems = push.Items;
            Game::EventMgr().Fire(ItemSysPackSellEvent{});
        }},
    };
};

void ItemSysCountController::Reset() {
    ControllerBase::Reset();
    ItemSysCounts.Clear();
    SysItemSlots.Clear();
    DropCopyInfo();
}

// ---- Counted items

void ItemSysCountController::TryGetSlotByType(uint32_t typeMask, Dictionary<const ItemBase*, int>& result) const {
    result.Clear();
    for (const auto& [id, count] : ItemSysCounts) {
        const ItemBase* row = ItemBaseManager::instance().Find(id);
        if (row && typeMask >> (row->subType & 31) & 1) result.Set(row, count);
    }
}

// ---- Packs of gems and treasures

const ItemSysCountController::Pack& ItemSysCountController::PackOf(SysItemBagTag bagTag) const {
    static const Pack sNone;
    const Pack* pack = SysItemSlots.Find(bagTag);
    return pack ? *pack : sNone;
}

int ItemSysCountController::GetArticleNum(SysItemBagTag bagTag, int id) const {
    int count = 0;
    for (const auto& [idx, slot] : PackOf(bagTag))
        if (slot->Item && slot->Item->ItemId == id) AddTo(count, slot->Count);
    return count;
}

int ItemSysCountController::GetBagCount(SysItemBagTag bagTag) const { return static_cast<int>(PackOf(bagTag).Count()); }

ItemSysCountController::SlotPtr ItemSysCountController::GetSysItem(SysItemBagTag bagTag, int position) const {
    if (position < 0 || position >= GetBagCount(bagTag)) return nullptr;
    return PackOf(bagTag).EntryAt(static_cast<size_t>(position)).second;
}

ItemSysCountController::SlotPtr ItemSysCountController::GetSysItem(SysItemBagTag bagTag, int64_t idx) const {
    return PackOf(bagTag).Get(idx);
}

std::vector<ItemSysCountController::SlotPtr> ItemSysCountController::GetItemOfBagtype(SysItemBagTag bagTag) const {
    return PackOf(bagTag).Values();
}

ItemSysCountController::SlotPtr ItemSysCountController::StackOf(const ItemData& gem) const {
    const SlotPtr slot = gem.SysItemSlot ? GetSysItem(SysItemBagTag::Gem, gem.SysItemSlot->Idx) : nullptr;
    return slot && slot->Item && slot->Item->ItemId == gem.ID() ? slot : nullptr;
}

void ItemSysCountController::Apply(const Msg::L2C_ItemSysPackUpdate& update) {
    const bool isKnown = SysItemSlots.Contains(update.BagTag);
    Pack& pack = SysItemSlots[update.BagTag];
    for (const auto& slot : update.Slot) {
        SlotPtr* held = pack.Find(slot->Idx);
        if (!slot->Item && slot->Count && held)  // only the count has changed
            Records::Replace(*held, [&](auto& changed) { changed.Count = slot->Count; });
        else if (!slot->Item)
            pack.Remove(slot->Idx);
        else if (isKnown)
            pack.Set(slot->Idx, slot);
        else
            pack.Add(slot->Idx, slot);
    }
    Game::EventMgr().Fire(ItemSysPackUpdateEvent{update.BagTag});
    Game::EventMgr().FireOnce(OwnedEvent{});
}

// ---- The special rewards of a run

void ItemSysCountController::GetCopyInfoItems(Items& items) {
    if (!mCopyInfoItems) return;
    items.insert(items.end(), mCopyInfoItems->begin(), mCopyInfoItems->end());
    ClernItem = true;
    ClernTime = 0;
}

void ItemSysCountController::Update(float deltaTime) {
    if (!ClernItem || !mCopyInfoItems) return;
    ClernTime += deltaTime;
    if (ClernTime >= kKeepTaken) DropCopyInfo();
}

void ItemSysCountController::DropCopyInfo() {
    mCopyInfoItems.reset();
    ClernItem = false;
    ClernTime = 0;
}

// ---- Requests

void ItemSysCountController::ReqItemSysCount() { SendCommand<C2L_ReqItemSysCount>(); }

void ItemSysCountController::ReqSysItemPack(SysItemBagTag bagTag) {
    SendCommand<C2L_ReqSysItemPack>([&](auto& request) { request.BagTag = bagTag; });
}

bool ItemSysCountController::ReqItemSysCountSell(int itemId, int count) {
    return mTrade.SendAwaiting<L2C_RspItemSysCountSell>([&] {
        SendCommand<C2L_ReqItemSysCountSell>([&](auto& request) {
            request.ItemId = itemId;
            request.Count = count;
        });
    });
}

bool ItemSysCountController::ReqItemSysPackSell(SysItemBagTag bagTag,
                                                std::vector<std::shared_ptr<Msg::SysPackSellData>> sellData) {
    CellsInQuestion::Cells sold;
    for (const auto& one : sellData) sold.push_back(CellsInQuestion::CellOf(bagTag, one->Idx));
    return CellsInQuestion::CheckFree(sold) && mTrade.SendAwaiting<L2C_RspItemSysPackSell>([&] {
        CellsInQuestion::Reserve(sold);
        SendCommand<C2L_ReqItemSysPackSell>([&](auto& request) {
            request.BagTag = bagTag;
            request.SellData = std::move(sellData);
        });
    });
}

void ItemSysCountController::ReqSysDarkGoldenCompose(int itemId) {
    mTrade.SendAwaiting<L2C_RspSysDarkGoldenCompose>(
        [itemId] { SendCommand<C2L_ReqSysDarkGoldenCompose>([itemId](auto& request) { request.ItemId = itemId; }); });
}

bool ItemSysCountController::ReqItemSysExchangeSell(std::vector<std::shared_ptr<Msg::ItemSysCount>> itemSysCounts) {
    constexpr int kNothingPicked = 483;
    if (itemSysCounts.empty()) TipsWnd::ShowText(kNothingPicked);
    return !itemSysCounts.empty() && mTrade.SendAwaiting<L2C_ItemSysExchangeSell>([&] {
        SendCommand<C2L_ItemSysExchangeSell>([&](auto& request) { request.ItemCount = std::move(itemSysCounts); });
    });
}

}  // namespace VurHotfixRunTime
