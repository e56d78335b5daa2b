#include "practice/Goods.h"

#include "practice/Bags.h"
#include "practice/Character.h"
#include "practice/Lists.h"
#include "practice/Mails.h"
#include "practice/Pieces.h"
#include "practice/Results.h"
#include "practice/Tasks.h"
#include "protocol/ActDropExchange.h"
#include "protocol/BagCommands.h"
#include "protocol/ItemSysCountCommands.h"
#include "protocol/Items.h"
#include "rules/Money.h"
#include "rules/OutsideBags.h"
#include "tables/catalogue/Items.h"

namespace practice {

namespace {

using Msg::BagTag;
using Msg::SysItemBagTag;
using VurHotfixRunTime::IsCounted, VurHotfixRunTime::IsGem, VurHotfixRunTime::IsOutsideBags,
    VurHotfixRunTime::IsTreasureMap, VurHotfixRunTime::Money, VurHotfixRunTime::MoneyOf;

constexpr int kBagWasFull = 12;                                       // row of MailBase
constexpr BagTag kBags[]{BagTag::Box, BagTag::Pack, BagTag::Gharry};  // bags whose items can be spent; worn items can't
constexpr SysItemBagTag kPacks[]{SysItemBagTag::Gem, SysItemBagTag::Treasure};

void AddMoney(Player& player, Money kind, int64_t count) {
    Msg::GameMoney& money = *player.Character().GameMoney;
    if (kind == &Msg::GameMoney::GoldVal && count < 0) {  // spends gifted ingots before bought ones
        const int64_t gifted = std::min<int64_t>(money.UbGoldVal, -count);
        money.UbGoldVal -= static_cast<int32_t>(gifted);
        count += gifted;
    }
    money.*kind = static_cast<int32_t>(std::min<int64_t>(money.*kind + count, std::numeric_limits<int32_t>::max()));
    TellChanged(player, Flag::GameMoney);
}

void TakeStamina(Player& player, int64_t count) {
    AddStamina(player, -count);
    if (count > 0) Progress(player, Deed::SpendStamina, static_cast<int>(count));
}

void AddCount(Player& player, int id, int64_t count) {
    auto& counts = player.State<Msg::L2C_ItemSysCount>();
    auto entry = std::ranges::find(counts.ItemCount, id, [](const auto& one) { return one->ItemId; });
    if (entry == counts.ItemCount.end()) {
        entry = counts.ItemCount.insert(entry, std::make_shared<Msg::ItemSysCount>());
        (*entry)->ItemId = id;
    }
    (*entry)->Count += static_cast<int32_t>(count);
    player.Send<L2C_RspItemSysCountUpdate>([&](auto& update) {
        update.ItemId = id;
        update.Count = (*entry)->Count;
    });
}

Msg::L2C_ItemSysPack& Pack(Player& player, SysItemBagTag tag) {
    return player.State<Msg::L2C_ItemSysPack>(static_cast<int>(tag));
}

void TellChanged(Player& player, SysItemBagTag tag, const std::shared_ptr<Msg::SysItemSlot>& slot) {
    auto& news = player.News<L2C_RspItemSysPackUpdate>(static_cast<int>(tag));
    news.BagTag = tag;
    std::erase(news.Slot, slot);
    news.Slot.push_back(slot);
}

void AddToPack(Player& player, SysItemBagTag tag, const std::shared_ptr<Msg::Item>& item, int count) {
    auto& pack = Pack(player, tag);
    auto slot = std::ranges::find_if(
        pack.Slot, [&](const auto& one) { return tag == SysItemBagTag::Gem && one->Item->ItemId == item->ItemId; });
    if (slot == pack.Slot.end()) {
        const int64_t last = pack.Slot.empty() ? 0 : pack.Slot.back()->Idx;
        slot = pack.Slot.insert(slot, std::make_shared<Msg::SysItemSlot>());
        (*slot)->Idx = last + 1;
        (*slot)->Item = item;
    }
    (*slot)->Count += count;
    TellChanged(player, tag, *slot);
}

int64_t TakeFromPack(Player& player, SysItemBagTag tag, int item, int64_t count) {
    auto& pack = Pack(player, tag);
    const auto slots = pack.Slot;
    for (const auto& slot : slots) {
        if (slot->Item->ItemId != item || count == 0) continue;
        const int less = static_cast<int>(std::min<int64_t>(slot->Count, count));
        slot->Count -= less;
        count -= less;
        if (slot->Count == 0) {
            std::erase(pack.Slot, slot);
            slot->Item = nullptr;
        }
        TellChanged(player, tag, slot);
    }
    return count;
}

// Adds goods that take no room, or takes them away (a negative count). Returns false for goods that take room.
bool AddToPurse(Player& player, int id, int64_t count) {
    if (const Money money = MoneyOf(id))
        AddMoney(player, money, count);
    else if (id == KnownItem::Experience)
        AddExperience(player, count);
    else if (id == KnownItem::Stamina)
        TakeStamina(player, -count);
    else if (IsCounted(ItemBaseManager::instance().Find(id)))
        AddCount(player, id, count);
    else
        return false;
    return true;
}

int64_t RoomForMaps(Player& player) {
    constexpr int kMost = 105;  // row of MessyBase: the most treasure maps
    return std::max<int64_t>(Setting(kMost) - std::ssize(Pack(player, SysItemBagTag::Treasure).Slot), 0);
}

// Puts goods into packs or bags; returns how many found no room. Each treasure map takes a place of its own.
int AddToBags(Player& player, const std::vector<BagTag>& bags, const Msg::ItemData& goods) {
    const auto* row = ItemBaseManager::instance().Find(goods.Item->ItemId);
    int left = goods.Count;
    if (IsGem(row)) {
        AddToPack(player, SysItemBagTag::Gem, goods.Item, std::exchange(left, 0));
    } else if (IsTreasureMap(row)) {
        for (; left > 0 && RoomForMaps(player) > 0; --left)
            AddToPack(player, SysItemBagTag::Treasure, std::make_shared<Msg::Item>(*goods.Item), 1);
    } else {
        for (const BagTag bag : bags) left = Bag(player, bag).Add(goods.Item, left);
    }
    return left;
}

// Lets an event's item expire when the event ends.
void SetExpiry(Player& player, Msg::Item& item) {
    constexpr int kOfEvent = 18;  // ItemBase::subType
    const auto* row = ItemBaseManager::instance().Find(item.ItemId);
    if (!row || row->subType != kOfEvent) return;
    item.ActData = std::make_shared<Msg::ActData>();
    item.ActData->EndTime = player.State<Msg::L2C_ActDropExchangeInfo>().End;
}

}  // namespace

Received Give(Player& player, const std::vector<Goods>& goods, const std::vector<BagTag>& bags) {
    Received received, waiting;
    for (const auto& [id, count, quality] : goods) {
        if (count <= 0) continue;
        received.push_back(std::make_shared<Msg::ItemData>());
        received.back()->Count = static_cast<int32_t>(count);
        received.back()->Item = MakeItem(id, quality);
        SetExpiry(player, *received.back()->Item);
        const int left = AddToPurse(player, id, count) ? 0 : AddToBags(player, bags, *received.back());
        if (left == 0) continue;
        waiting.push_back(std::make_shared<Msg::ItemData>(*received.back()));
        waiting.back()->Count = left;
    }
    SendOverflow(player, waiting);
    return received;
}

// Sends the goods by letter. Also tells the player that his bag is full, unless all are treasure maps, which have a
// pack of their own.
void SendOverflow(Player& player, const Received& left) {
    const auto isMap = [](const auto& one) {
        return IsTreasureMap(ItemBaseManager::instance().Find(one->Item->ItemId));
    };
    if (!std::ranges::all_of(left, isMap))
        player.Send<C2L_RspBagUpdateCommand>(
            [](auto& notice) { notice.RetCode = static_cast<int32_t>(ErrorCode::PackIsFull); });
    SendInParts(player, kBagWasFull, {"物品"}, left);
}

std::shared_ptr<Msg::ItemData> GiveItem(Player& player, std::shared_ptr<Msg::Item> item,
                                        const std::vector<BagTag>& bags, int count) {
    auto received = std::make_shared<Msg::ItemData>();
    received->Item = std::move(item);
    received->Count = count;
    if (const int left = AddToBags(player, bags, *received)) {
        const auto waiting = std::make_shared<Msg::ItemData>(*received);
        waiting->Count = left;
        SendOverflow(player, {waiting});
    }
    return received;
}

// Says whether there is room for the goods, which first fill up stacks in the bag and then take free cells.
bool HasRoomFor(Player& player, const Received& goods) {
    Bag box(player, BagTag::Box);
    int64_t cells = 0, maps = 0;
    for (const auto& one : goods) {
        const auto* row = ItemBaseManager::instance().Find(one->Item->ItemId);
        if (IsTreasureMap(row)) maps += one->Count;
        if (!row || IsOutsideBags(row)) continue;
        const int64_t stack = std::max(row->addNum, 1), lying = box.Count(row->itemId);
        const int64_t begun = (stack - lying % stack) % stack;
        cells += (std::max<int64_t>(one->Count - begun, 0) + stack - 1) / stack;
    }
    return cells <= box.Size() - std::ssize(box.Cells()) && maps <= RoomForMaps(player);
}

void Unpack(Player& player, const Received& goods) {
    for (const auto& one : goods)
        if (one->Item->EquipData)
            AddToBags(player, {BagTag::Box}, *one);
        else
            Give(player, {{one->Item->ItemId, one->Count}});
}

std::shared_ptr<Msg::Item> TakeFromPack(Player& player, SysItemBagTag tag, int64_t idx) {
    auto& pack = Pack(player, tag);
    const auto slot = Find(pack.Slot, &Msg::SysItemSlot::Idx, idx);
    const auto item = Need(slot).Item;
    if (--slot->Count == 0) {
        std::erase(pack.Slot, slot);
        slot->Item = nullptr;
    }
    TellChanged(player, tag, slot);
    return item;
}

std::vector<Goods> RewardOf(Player& player, int reward) {
    std::vector<Goods> goods;
    const auto* row = RewardBaseManager::instance().FindOrLog(reward);
    if (!row) return goods;
    for (const auto& item : row->CommonItems.data) goods.push_back({item.ItemID, item.Count});
    if (const auto* own = row->OfClass(static_cast<int>(player.State<Msg::CharacterData>().UnitId)))
        for (const auto& item : own->data) goods.push_back({item.ItemID, item.Count});
    return goods;
}

Received GiveReward(Player& player, int reward) { return Give(player, RewardOf(player, reward)); }

int64_t CountOwned(Player& player, int id) {
    auto& character = player.State<Msg::CharacterData>();
    const auto& money = *character.GameMoney;
    const Money kind = MoneyOf(id);
    if (kind == &Msg::GameMoney::GoldVal) return int64_t{money.GoldVal} + money.UbGoldVal;
    if (kind) return money.*kind;
    if (id == KnownItem::Stamina) return character.VP;
    int64_t count = 0;
    for (const auto& entry : player.State<Msg::L2C_ItemSysCount>().ItemCount)
        if (entry->ItemId == id) count += entry->Count;
    for (const BagTag tag : kBags) count += Bag(player, tag).Count(id);
    for (const SysItemBagTag tag : kPacks)
        for (const auto& slot : Pack(player, tag).Slot)
            if (slot->Item->ItemId == id) count += slot->Count;
    return count;
}

// Returns how many of each item a price takes in all.
std::map<int32_t, int64_t> Sums(const std::vector<Goods>& price) {
    std::map<int32_t, int64_t> sums;
    for (const Goods& one : price) {
        if (one.count < 0) Refuse();
        sums[one.id] += one.count;
    }
    return sums;
}

bool CanPay(Player& player, const std::vector<Goods>& price) {
    return std::ranges::all_of(Sums(price),
                               [&](const auto& sum) { return CountOwned(player, sum.first) >= sum.second; });
}

void Pay(Player& player, const std::vector<Goods>& price) {
    if (!CanPay(player, price)) Refuse(kTooLittle);
    for (const auto& [id, count] : Sums(price)) {
        if (count == 0 || AddToPurse(player, id, -count)) continue;
        int64_t left = count;
        for (const BagTag tag : kBags) left = Bag(player, tag).RemoveItem(id, left);
        for (const SysItemBagTag tag : kPacks) left = TakeFromPack(player, tag, id, left);
    }
}

}  // namespace practice
