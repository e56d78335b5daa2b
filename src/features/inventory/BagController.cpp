#include "features/inventory/BagController.h"

#include "features/character/CharacterDataController.h"
#include "features/inventory/BagWndEvent.h"
#include "features/inventory/ItemSysCountController.h"
#include "framework/OnCommand.h"
#include "protocol/BagCommands.h"
#include "protocol/CreateRole.h"
#include "protocol/Items.h"
#include "protocol/SkinCommands.h"
#include "startup/Logger.h"
#include "tables/catalogue/Items.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/shared/EquipRow.h"
#include "ui/shared/Features.h"
#include "ui/shared/ItemData.h"
#include "ui/shared/RewardItemWnd.h"

namespace VurHotfixRunTime {

using Msg::BagTag;

namespace {

constexpr int kPackIsFull = 10001, kInsufficient = 10002, kUntold = 10003;  // answers to a change of the bags

const Provides sGetArticleNum(Features::GetArticleNum,
                              [](int id) { return Game::Get<BagController>().GetArticleNum(id); });

int CountItem(const std::vector<BagController::SlotPtr>& slots, int id) {
    int count = 0;
    for (const auto& slot : slots)
        if (slot->Item && slot->Item->ItemId == id) count += slot->Count;
    return count;
}

BagController::SlotPtr SlotAt(const std::vector<BagController::SlotPtr>& slots, int index) {
    const auto found = std::ranges::find(slots, index, [](const auto& slot) { return slot->Index; });
    return found == slots.end() ? nullptr : *found;
}

BagController::ItemDataPtr ItemOf(const BagController::SlotPtr& slot) {
    if (!slot || !slot->Item) return nullptr;
    auto item = ItemData::Spawn();
    item->Init(slot);
    return item;
}

// The tab of the bag's page that shows items of this kind, beside the one that shows all.
BagItemSortType TabOf(const ItemData& item) {
    switch (static_cast<ItemMainType>(item.MainType())) {
        case ItemMainType::Equip: return BagItemSortType::equip;
        case ItemMainType::Nourriture:
        case ItemMainType::Fournitures: return BagItemSortType::food;
        case ItemMainType::Prop:
        case ItemMainType::Gemstone:
        case ItemMainType::GiftPackage:
        case ItemMainType::Potion:
        case ItemMainType::ExpPill: return BagItemSortType::supply;
        default: return BagItemSortType::all;
    }
}

}  // namespace

struct BagController::Replies {
    static inline const OnCommand<&BagController::OnRspBag> sBag;
    static inline const OnCommand<&BagController::OnRspBagUpdate> sBagUpdate;
    static inline const OnCommand<&BagController::OnRspBagSizeUpdate> sBagSizeUpdate;
    static inline const OnCommand<&BagController::OnRspBagRead> sBagRead;
    static inline const OnCommand<&BagController::OnRspBagSell> sBagSell;
    static inline const OnCommand<&BagController::OnRspBagExpand> sBagExpand;
    static inline const OnCommand<&BagController::OnRspGemSynthetic> sGemSynthetic;
    static inline const OnCommand<&BagController::OnRspDarkGoldenCompose> sDarkGoldenCompose;
    static inline const OnCommand<&BagController::OnRspUseItemObtainItem> sUseItemObtainItem;
    static inline const OnCommand<&BagController::OnRspSupplementaryFood> sSupplementaryFood;
    static inline const OnCommand<&BagController::OnRspItemLock> sItemLock;
    static inline const OnCommand<&BagController::OnBagSettleNotify> sBagSettleNotify;
    static inline const OnCommand<&BagController::OnBagSettle> sBagSettle;
    static inline const OnCommand<&BagController::OnSkinChange> sSkinChange;
    static inline const OnCommand<&BagController::OnSkinInfo> sSkinInfo;
};

void BagController::Reset() {
    ControllerBase::Reset();
    BagData.Clear();
}

// ---- How many

int64_t BagController::GetArticleNum(int id) const {
    const auto& character = Game::Get<CharacterDataController>();
    const Msg::GameMoney* held = character.GameMoney();
    const Msg::GameMoney money = held ? *held : Msg::GameMoney();
    switch (id) {
        case 100:
        case 101002:
        case 101003: return character.Gold();
        case 101001: return money.CopperVal;
        case 102001: return character.CharacterData() ? character.CharacterData()->VP : 0;
        case 103001: return money.ContributionVal;
        case 104000: return Game::Get<ItemSysCountController>().ItemSysCount(id);
        case 108002: return money.HonorPoint;
        case 110001: return money.PrestigeVal;
        case 140001: return money.ArmyTick;
        case 150001: return money.SpeedCoin;
    }
    int64_t count = 0;
    for (const auto& [tag, bag] : BagData) count += CountItem(bag->Info, id);
    return count;
}

int BagController::GetBagArticleNum(int id) const { return CountItem(Slots(BagTag::Box), id); }

// ---- What is where

const std::vector<BagController::SlotPtr>& BagController::Slots(BagTag bagTag) const {
    static const std::vector<SlotPtr> sNone;
    const auto* bag = BagData.Find(bagTag);
    return bag ? (*bag)->Info : sNone;
}

std::shared_ptr<Msg::Bag> BagController::GetBag(BagTag bagTag) const {
    if (!BagData.Contains(bagTag)) Logger::LogError("背包没有数据");
    return BagData.Get(bagTag);
}

BagController::SlotPtr BagController::GetBagArticleSlot(int id) const {
    for (const SlotPtr& slot : Slots(BagTag::Box))
        if (slot->Item && slot->Item->ItemId == id) return slot;
    return nullptr;
}

BagController::SlotPtr BagController::GetBagItemSlot(BagTag bagTag, int index) const {
    return SlotAt(Slots(bagTag), index);
}

BagController::ItemDataPtr BagController::GetBagItem(BagTag bagTag, int index) const {
    return ItemOf(GetBagItemSlot(bagTag, index));
}

BagController::ItemDataPtr BagController::GetRoleEquipData(int part) const {
    for (const SlotPtr& slot : Slots(BagTag::Equipbar)) {
        if (!slot->Item || !slot->Item->EquipData) continue;
        const auto row = EquipRow::Find(slot->Item->ItemId, slot->Item->EquipData->Quality);
        if (row && row.Part() == part) return ItemOf(slot);
    }
    return nullptr;
}

std::vector<BagController::SlotPtr> BagController::GetItemOfBagtypeAndMainType(BagTag bagTag,
                                                                               ItemMainType mainType) const {
    std::vector<SlotPtr> found;
    for (const SlotPtr& slot : Slots(bagTag)) {
        const ItemBase* row = slot->Item ? ItemBaseManager::instance().Find(slot->Item->ItemId) : nullptr;
        if (row && row->mainType == static_cast<int>(mainType)) found.push_back(slot);
    }
    return found;
}

std::optional<BagTag> BagController::GetItemBagType(const Msg::Slot* slot) const {
    for (const auto& [tag, bag] : BagData)
        for (const SlotPtr& held : bag->Info)
            if (held.get() == slot) return tag;
    return std::nullopt;
}

// ---- The bags change

// A large bag comes in several replies.
void BagController::OnRspBag(const C2L_RspBagCommand& reply) {
    const Msg::L2C_Bag& answer = *reply.Data;
    if (answer.RetCode != 0 || !answer.Bag) return;
    std::shared_ptr<Msg::Bag>& held = BagData[answer.BagTag];
    if (answer.IsAppend && held)
        held->Info.insert(held->Info.end(), answer.Bag->Info.begin(), answer.Bag->Info.end());
    else
        held = answer.Bag;
    Game::EventMgr().Fire(BagWndEvent::BagData{});
}

void BagController::OnRspBagUpdate(const C2L_RspBagUpdateCommand& push) {
    const Msg::L2C_BagUpdate& update = *push.Data;
    switch (update.RetCode) {
        case 0: break;
        case kPackIsFull: return TipsWnd::ShowText(822);
        case kInsufficient:
        case kUntold: return;
        default: return Logger::LogFormat("OnRspBagUpdate RetCode={0}", update.RetCode);
    }
    const auto* bag = BagData.Find(update.BagTag);
    if (!bag) return;
    std::vector<SlotPtr>& slots = (*bag)->Info;
    for (const SlotPtr& changed : update.Info) {
        const auto held = std::ranges::find(slots, changed->Index, [](const auto& slot) { return slot->Index; });
        if (!changed->Item && held != slots.end())
            slots.erase(held);
        else if (changed->Item && held != slots.end())
            *held = changed;
        else if (changed->Item)
            slots.push_back(changed);
    }
    Game::EventMgr().Fire(BagWndEvent::BagUpdateData{update.BagTag, update.Info});
}

void BagController::OnRspBagSizeUpdate(const L2C_BagSizeUpdate& push) {
    const auto bag = GetBag(push.Data->BagTag);
    if (!bag) return;
    bag->CurSize = push.Data->CurSize;
    Game::EventMgr().Fire(BagWndEvent::BagData{});
}

void BagController::OnRspBagRead(const L2C_BagRead& reply) {
    for (const SlotPtr& slot : Slots(BagTag::Box))
        if (slot->Item && slot->Item->EquipData && std::ranges::count(reply.Data->SrcIdx, slot->Index))
            slot->Item->EquipData->IsOld = true;
}

// ---- Other answers

void BagController::OnRspBagSell(const L2C_BagSell& reply) {
    if (reply.Data->RetCode != 0) return;
    Game::EventMgr().Fire(BagWndEvent::BagSell{});
    TipsWnd::ShowText(277, reply.Data->Count);
}

void BagController::OnRspBagExpand(const L2C_BagExpand& reply) {
    if (reply.Data->RetCode != 0) return Logger::LogErrorFormat("OnRspBagExpand RetCode={0}", reply.Data->RetCode);
    TipsWnd::ShowText(136);
}

void BagController::OnRspGemSynthetic(const L2C_GemSynthetic& reply) {
    if (reply.Data->RetCode == 0) Game::EventMgr().Fire(BagWndEvent::GemSynthetic{});
}

void BagController::OnRspDarkGoldenCompose(const L2C_DarkGoldenCompose& reply) {
    if (reply.Data->RetCode != 0) return;
    RewardItemWnd::ShowRewards(reply.Data->Oitem);
    Game::EventMgr().Fire(BagWndEvent::BagDarkGolden{});
}

void BagController::OnRspUseItemObtainItem(const L2C_UseItemObtainItem& push) {
    RewardItemWnd::ShowRewards(push.Data->Oitem);
}

void BagController::OnRspSupplementaryFood(const L2C_SupplementaryFood& reply) {
    if (reply.Data->RetCode != 0) Logger::LogFormat("OnRspSupplementaryFood RetCode:{0}", reply.Data->RetCode);
}

// The lock itself comes with an update of the bag.
void BagController::OnRspItemLock(const L2C_ItemLock& reply) {
    if (reply.Data->RetCode != 0) return Logger::LogFormat("OnRspItemLock RetCode:{0}", reply.Data->RetCode);
    Game::EventMgr().Fire(BagWndEvent::ItemLockEvent{});
}

void BagController::OnBagSettleNotify(const L2C_BagSettleNotifyCommand&) {
    Game::EventMgr().FireNow(BagWndEvent::L2C_BagSettleNotifyEvent{});
}

void BagController::OnBagSettle(const L2C_BagSettleCommand&) {
    Game::EventMgr().FireNow(BagWndEvent::L2C_BagSettleEvent{});
}

void BagController::OnSkinChange(const L2C_SkinChangeCommand& reply) {
    if (reply.Data->RetCode != 0) return TipsWnd::ShowTips(CommonHelper::GetTranslate(12124, "货币不足"));
    Game::EventMgr().FireNow(BagWndEvent::L2C_SkinChangeEvent{reply.Data});
}

void BagController::OnSkinInfo(const L2C_SkinInfoCommand& reply) {
    Game::EventMgr().FireNow(BagWndEvent::L2C_SkinInfoEvent{reply.Data});
}

// ---- The main bag by tabs

void BagController::RefreshBag() {
    BagItemSort.Clear();
    RefreshDate(Slots(BagTag::Box));
}

void BagController::RefreshBagItem(const ItemDataPtr& itemData) {
    BagItemSort[TabOf(*itemData)].Set(itemData->Index, itemData);
    BagItemSort[BagItemSortType::all].Set(itemData->Index, itemData);
}

void BagController::RefreshDate(const std::vector<SlotPtr>& slots) {
    auto& all = BagItemSort[BagItemSortType::all];
    for (const SlotPtr& slot : slots) {
        const ItemDataPtr item = slot->Item ? std::make_shared<ItemData>() : nullptr;
        if (item) item->Init(slot);
        if (const ItemDataPtr former = all.Get(slot->Index)) {
            const BagItemSortType tab = TabOf(*former);
            if (!item || TabOf(*item) != tab) BagItemSort[tab].Remove(slot->Index);
        }
        if (item)
            RefreshBagItem(item);
        else
            all.Remove(slot->Index);
    }
}

}  // namespace VurHotfixRunTime
