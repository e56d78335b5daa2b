#include "practice/Goods.h"

#include "practice/Bags.h"
#include "practice/Character.h"
#include "practice/Mails.h"
#include "protocol/ItemSysCountCommands.h"
#include "tables/catalogue/Items.h"
#include "ui/shared/ItemData.h"

namespace practice {

namespace {

using Msg::SysItemBagTag;
using VurHotfixRunTime::ItemMainType;

constexpr int kExperience = 101004, kStamina = 102001, kCountedMoney = 104000;
constexpr int kTreasureMap = 20;  // sub type
constexpr int kBagWasFull = 12;   // row of MailBase

// The purse holds these.
const std::unordered_map<int32_t, int32_t Msg::GameMoney::*> kMoney{
    {101001, &Msg::GameMoney::CopperVal},       {100, &Msg::GameMoney::GoldVal},
    {101002, &Msg::GameMoney::GoldVal},         {101003, &Msg::GameMoney::UbGoldVal},
    {103001, &Msg::GameMoney::ContributionVal}, {108002, &Msg::GameMoney::HonorPoint},
    {110001, &Msg::GameMoney::PrestigeVal},     {140001, &Msg::GameMoney::ArmyTick},
    {150001, &Msg::GameMoney::SpeedCoin},
};

void AddMoney(Session& session, int32_t Msg::GameMoney::*kind, int64_t count) {
    Change(session, [&](auto& character) {
        Msg::GameMoney& money = *character.GameMoney;
        if (kind == &Msg::GameMoney::GoldVal && count < 0) {  // gifted ingots go first
            const int64_t gifted = std::min<int64_t>(money.UbGoldVal, -count);
            money.UbGoldVal -= static_cast<int32_t>(gifted);
            count += gifted;
        }
        money.*kind = static_cast<int32_t>(std::min<int64_t>(money.*kind + count, std::numeric_limits<int32_t>::max()));
        return Flag::GameMoney;
    });
}

void AddStamina(Session& session, int64_t count) {
    Change(session, [&](auto& character) {
        character.VP += static_cast<int32_t>(count);
        return Flag::Vp;
    });
}

void AddCount(Session& session, int id, int64_t count) {
    const auto counts = session.Read<Msg::L2C_ItemSysCount>();
    auto entry = std::ranges::find(counts->ItemCount, id, [](const auto& one) { return one->ItemId; });
    if (entry == counts->ItemCount.end()) {
        entry = counts->ItemCount.insert(entry, std::make_shared<Msg::ItemSysCount>());
        (*entry)->ItemId = id;
    }
    (*entry)->Count += static_cast<int32_t>(count);
    session.Write(*counts);
    session.Send<L2C_RspItemSysCountUpdate>([&](auto& update) {
        update.ItemId = id;
        update.Count = (*entry)->Count;
    });
}

std::shared_ptr<Msg::L2C_ItemSysPack> Pack(Session& session, SysItemBagTag tag) {
    auto pack = std::make_shared<Msg::L2C_ItemSysPack>();
    pack->BagTag = tag;
    session.Read(*pack, static_cast<int>(tag));
    return pack;
}

void TellPack(Session& session, const Msg::L2C_ItemSysPack& pack, const std::shared_ptr<Msg::SysItemSlot>& changed) {
    session.Write(pack, static_cast<int>(pack.BagTag));
    session.Send<L2C_RspItemSysPackUpdate>([&](auto& update) {
        update.BagTag = pack.BagTag;
        update.Slot.push_back(changed);
    });
}

void AddToPack(Session& session, SysItemBagTag tag, const std::shared_ptr<Msg::Item>& item, int count) {
    const auto pack = Pack(session, tag);
    auto slot = std::ranges::find_if(
        pack->Slot, [&](const auto& one) { return tag == SysItemBagTag::Gem && one->Item->ItemId == item->ItemId; });
    if (slot == pack->Slot.end()) {
        const int64_t last = pack->Slot.empty() ? 0 : pack->Slot.back()->Idx;
        slot = pack->Slot.insert(slot, std::make_shared<Msg::SysItemSlot>());
        (*slot)->Idx = last + 1;
        (*slot)->Item = item;
    }
    (*slot)->Count += count;
    TellPack(session, *pack, *slot);
}

int64_t TakeFromPack(Session& session, SysItemBagTag tag, int item, int64_t count) {
    const auto pack = Pack(session, tag);
    const auto slots = pack->Slot;
    for (const auto& slot : slots) {
        if (slot->Item->ItemId != item || count == 0) continue;
        const int less = static_cast<int>(std::min<int64_t>(slot->Count, count));
        slot->Count -= less;
        count -= less;
        if (slot->Count == 0) {
            std::erase(pack->Slot, slot);
            slot->Item = nullptr;
        }
        TellPack(session, *pack, slot);
    }
    return count;
}

bool IsKind(const ItemBase* row, ItemMainType kind) { return row && row->mainType == static_cast<int>(kind); }
bool IsCounted(const ItemBase* row) {
    return IsKind(row, ItemMainType::Fragment) || (row && row->itemId == kCountedMoney);
}
bool IsGem(const ItemBase* row) { return IsKind(row, ItemMainType::Gemstone); }
bool IsTreasureMap(const ItemBase* row) { return IsKind(row, ItemMainType::Prop) && row->subType == kTreasureMap; }

// What takes no room, more or (negative) less of it. False: it is none of that.
bool AddToPurse(Session& session, int id, int64_t count) {
    if (const auto money = kMoney.find(id); money != kMoney.end())
        AddMoney(session, money->second, count);
    else if (id == kExperience)
        AddExperience(session, count);
    else if (id == kStamina)
        AddStamina(session, count);
    else if (IsCounted(ItemBaseManager::instance().Find(id)))
        AddCount(session, id, count);
    else
        return false;
    return true;
}

// What is left when the bag is full.
int Keep(Session& session, Bag& bag, const Msg::ItemData& goods) {
    const auto* row = ItemBaseManager::instance().Find(goods.Item->ItemId);
    if (!IsGem(row) && !IsTreasureMap(row)) return bag.Add(goods.Item, goods.Count);
    AddToPack(session, IsGem(row) ? SysItemBagTag::Gem : SysItemBagTag::Treasure, goods.Item, goods.Count);
    return 0;
}

}  // namespace

Received Give(Session& session, const std::vector<Goods>& goods) {
    Received received, waiting;
    Bag bag(session, Msg::BagTag::Box);
    for (const auto& [id, count] : goods) {
        if (count <= 0) continue;
        received.push_back(std::make_shared<Msg::ItemData>());
        received.back()->Count = static_cast<int32_t>(count);
        received.back()->Item = MakeItem(id);
        const int left = AddToPurse(session, id, count) ? 0 : Keep(session, bag, *received.back());
        if (left == 0) continue;
        waiting.push_back(std::make_shared<Msg::ItemData>(*received.back()));
        waiting.back()->Count = left;
    }
    bag.Save();
    if (!waiting.empty()) SendMail(session, kBagWasFull, {"物品"}, waiting);
    return received;
}

std::vector<Goods> RewardOf(Session& session, int reward) {
    std::vector<Goods> goods;
    const auto* row = RewardBaseManager::instance().FindOrLog(reward);
    if (!row) return goods;
    for (const auto& item : row->CommonItems.data) goods.push_back({item.ItemID, item.Count});
    if (const auto* own = row->OfClass(static_cast<int>(session.Read<Msg::CharacterData>()->UnitId)))
        for (const auto& item : own->data) goods.push_back({item.ItemID, item.Count});
    return goods;
}

Received GiveReward(Session& session, int reward) { return Give(session, RewardOf(session, reward)); }

int64_t Owned(Session& session, int id) {
    const auto character = session.Read<Msg::CharacterData>();
    const auto& money = *character->GameMoney;
    if (kMoney.contains(id) && kMoney.at(id) == &Msg::GameMoney::GoldVal)
        return int64_t{money.GoldVal} + money.UbGoldVal;
    if (const auto kind = kMoney.find(id); kind != kMoney.end()) return money.*kind->second;
    if (id == kStamina) return character->VP;
    const auto* row = ItemBaseManager::instance().Find(id);
    int64_t count = 0;
    if (IsCounted(row)) {
        const auto counts = session.Read<Msg::L2C_ItemSysCount>();
        for (const auto& entry : counts->ItemCount)
            if (entry->ItemId == id) count = entry->Count;
    } else if (IsGem(row)) {
        const auto pack = Pack(session, SysItemBagTag::Gem);
        for (const auto& slot : pack->Slot)
            if (slot->Item->ItemId == id) count += slot->Count;
    } else {
        count = Bag(session, Msg::BagTag::Box).Count(id);
    }
    return count;
}

bool Take(Session& session, const std::vector<Goods>& goods) {
    std::map<int32_t, int64_t> sums;
    for (const auto& [id, count] : goods) {
        if (count < 0) return false;
        sums[id] += count;
    }
    if (!std::ranges::all_of(sums, [&](const auto& sum) { return Owned(session, sum.first) >= sum.second; }))
        return false;
    for (const auto& [id, count] : sums) {
        if (count == 0 || AddToPurse(session, id, -count)) continue;
        if (IsGem(ItemBaseManager::instance().Find(id))) {
            TakeFromPack(session, SysItemBagTag::Gem, id, count);
            continue;
        }
        Bag bag(session, Msg::BagTag::Box);
        bag.RemoveItem(id, count);
        bag.Save();
    }
    return true;
}

}  // namespace practice
