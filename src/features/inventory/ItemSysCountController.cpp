#include "features/inventory/ItemSysCountController.h"

#include "features/inventory/BagWndEvent.h"
#include "features/inventory/ItemSysEvents.h"
#include "framework/AtLogin.h"
#include "framework/OnCommand.h"
#include "framework/SendCommand.h"
#include "protocol/ItemSysCountCommands.h"
#include "protocol/Items.h"
#include "startup/Logger.h"
#include "startup/Pending.h"
#include "tables/catalogue/Items.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/shared/RewardItemWnd.h"

namespace VurHotfixRunTime {

using Msg::SysItemBagTag;

namespace {

const AtLogin<L2C_RspItemSysCount, &ItemSysCountController::ReqItemSysCount> sItemSysCountAtLogin{7};

constexpr float kKeepTaken = 5;  // seconds
}

struct ItemSysCountController::Replies {
    static inline const OnCommand<&ItemSysCountController::OnRspItemSysCount> sCount;
    static inline const OnCommand<&ItemSysCountController::OnRspItemSysCountUpdate> sCountUpdate;
    static inline const OnCommand<&ItemSysCountController::OnRspItemSysCountSell> sCountSell;
    static inline const OnCommand<&ItemSysCountController::OnRspSysDarkGoldenCompose> sDarkGoldenCompose;
    static inline const OnCommand<&ItemSysCountController::OnRspItemSysPack> sPack;
    static inline const OnCommand<&ItemSysCountController::OnRspItemSysPackUpdate> sPackUpdate;
    static inline const OnCommand<&ItemSysCountController::OnRspItemSysPackSell> sPackSell;
    static inline const OnCommand<&ItemSysCountController::OnItemSysPackCopyInfo> sPackCopyInfo;
    static inline const OnCommand<&ItemSysCountController::OnItemSysExchangeSell> sExchangeSell;
};

void ItemSysCountController::Reset() {
    ControllerBase::Reset();
    ItemSysCounts.Clear();
    SysItemSlots.Clear();
    DropCopyInfo();
}

// ---- Counts

void ItemSysCountController::TryGetSlotByType(uint32_t typeMask, Dictionary<const ItemBase*, int>& result) const {
    result.Clear();
    for (const auto& [id, count] : ItemSysCounts) {
        const ItemBase* row = ItemBaseManager::instance().Find(id);
        if (row && typeMask >> (row->subType & 31) & 1) result.Set(row, count);
    }
}

void ItemSysCountController::OnRspItemSysCount(const L2C_RspItemSysCount& reply) {
    ItemSysCounts.Clear();
    for (const auto& item : reply.Data->ItemCount)
        if (item->Count > 0) ItemSysCounts.Set(item->ItemId, item->Count);
    Pending("DarkGoldenController::SynthesisRemind");
    Game::EventMgr().Fire(ItemSysCountEvent{});
}

void ItemSysCountController::OnRspItemSysCountUpdate(const L2C_RspItemSysCountUpdate& push) {
    const auto [itemId, count] = std::pair(push.Data->ItemId, push.Data->Count);
    if (count != 0)
        ItemSysCounts.Set(itemId, count);
    else
        ItemSysCounts.Remove(itemId);
    Game::EventMgr().Fire(ItemSysCountUpdateEvent{itemId});
}

// ---- Packs

const ItemSysCountController::Pack& ItemSysCountController::PackOf(SysItemBagTag bagTag) const {
    static const Pack sNone;
    const Pack* pack = SysItemSlots.Find(bagTag);
    return pack ? *pack : sNone;
}

int ItemSysCountController::GetArticleNum(SysItemBagTag bagTag, int id) const {
    int count = 0;
    for (const auto& [idx, slot] : PackOf(bagTag))
        if (slot->Item && slot->Item->ItemId == id) count += slot->Count;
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

// The pack may come in several replies; what an update has changed meanwhile is newer.
void ItemSysCountController::OnRspItemSysPack(const L2C_RspSysItemPack& reply) {
    Pack& pack = SysItemSlots[reply.Data->BagTag];
    for (const SlotPtr& slot : reply.Data->Slot) pack.Add(slot->Idx, slot);
}

void ItemSysCountController::OnRspItemSysPackUpdate(const L2C_RspItemSysPackUpdate& push) {
    const bool isKnown = SysItemSlots.Contains(push.Data->BagTag);
    Pack& pack = SysItemSlots[push.Data->BagTag];
    for (const SlotPtr& slot : push.Data->Slot) {
        if (!slot->Item && slot->Count == 0)
            pack.Remove(slot->Idx);
        else if (isKnown)
            pack.Set(slot->Idx, slot);
        else
            pack.Add(slot->Idx, slot);
    }
    Game::EventMgr().Fire(ItemSysPackUpdateEvent{push.Data->BagTag});
}

// ---- The special rewards of a run

void ItemSysCountController::OnItemSysPackCopyInfo(const L2C_RspItemSysPackCopyInfo& push) {
    mCopyInfoItems = push.Data->Items;
    Game::EventMgr().Fire(ItemSysPackSellEvent{});
}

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

// ---- Requests and their answers. What was sold leaves with the updates.

void ItemSysCountController::ReqItemSysCount() { SendCommand<C2L_ReqItemSysCount>(); }

void ItemSysCountController::ReqSysItemPack(SysItemBagTag bagTag) {
    SendCommand<C2L_ReqSysItemPack>([&](auto& request) { request.BagTag = bagTag; });
}

void ItemSysCountController::ReqItemSysCountSell(int itemId, int count) {
    SendCommand<C2L_ReqItemSysCountSell>([&](auto& request) {
        request.ItemId = itemId;
        request.Count = count;
    });
}

void ItemSysCountController::OnRspItemSysCountSell(const L2C_RspItemSysCountSell& reply) {
    if (reply.Data->RetCode == 0) TipsWnd::ShowText(277, reply.Data->Count);
}

void ItemSysCountController::ReqItemSysPackSell(SysItemBagTag bagTag,
                                                std::vector<std::shared_ptr<Msg::SysPackSellData>> sellData) {
    SendCommand<C2L_ReqItemSysPackSell>([&](auto& request) {
        request.BagTag = bagTag;
        request.SellData = std::move(sellData);
    });
}

void ItemSysCountController::OnRspItemSysPackSell(const L2C_RspItemSysPackSell& reply) {
    if (reply.Data->RetCode != 0)
        return Logger::LogErrorFormat("OnRspItemSysPackSell RetCode={0}", reply.Data->RetCode);
    Game::EventMgr().Fire(BagWndEvent::BagSell{});
    TipsWnd::ShowText(277, reply.Data->Count);
}

void ItemSysCountController::ReqSysDarkGoldenCompose(int itemId) {
    SendCommand<C2L_ReqSysDarkGoldenCompose>([&](auto& request) { request.ItemId = itemId; });
}

void ItemSysCountController::OnRspSysDarkGoldenCompose(const L2C_RspSysDarkGoldenCompose& reply) {
    if (reply.Data->RetCode != 0)
        return Logger::LogErrorFormat("OnRspSysDarkGoldenCompose RetCode={0}", reply.Data->RetCode);
    RewardItemWnd::ShowRewards(reply.Data->Oitem);
}

void ItemSysCountController::ReqItemSysExchangeSell(std::vector<std::shared_ptr<Msg::ItemSysCount>> itemSysCounts) {
    if (itemSysCounts.empty()) return TipsWnd::ShowText(483);
    SendCommand<C2L_ItemSysExchangeSell>([&](auto& request) { request.ItemCount = std::move(itemSysCounts); });
}

void ItemSysCountController::OnItemSysExchangeSell(const L2C_ItemSysExchangeSell& reply) {
    if (reply.Data->RetCode != 0)
        return Logger::LogErrorFormat("OnItemSysExchangeSell RetCode={0}", reply.Data->RetCode);
    RewardItemWnd::ShowRewards(reply.Data->Items);
}

}  // namespace VurHotfixRunTime
