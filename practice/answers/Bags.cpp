// Modules 8 and 45: the bags, the packs of gems and maps, and items that are only counted.
#include "practice/Bags.h"

#include "practice/Answer.h"
#include "practice/Character.h"
#include "practice/Companions.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "practice/Pieces.h"
#include "protocol/BagCommands.h"
#include "protocol/ItemSysCountCommands.h"
#include "rules/ItemMainType.h"
#include "rules/PackPlaces.h"
#include "rules/SoldPrice.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Equipment.h"
#include "tables/catalogue/Items.h"

namespace practice {

namespace {

using Msg::BagTag;
using Msg::SysItemBagTag;

constexpr int kCells = 60;

// ---- What a new character owns

void Put(Msg::Bag& bag, int item, int count, int quality = -1) {
    bag.Info.push_back(std::make_shared<Msg::Slot>());
    bag.Info.back()->Index = static_cast<int>(bag.Info.size()) - 1;
    bag.Info.back()->Count = count;
    bag.Info.back()->Item = MakeItem(item, quality);
}

// Returns the pieces of this level and quality that the class may wear, one for each part of the body.
std::vector<const EquipBaseNew*> Outfit(uint32_t role, int level, int quality) {
    std::vector<const EquipBaseNew*> pieces;
    for (const auto& piece : EquipBaseNewManager::instance().Rows()) {
        const auto* item = ItemBaseManager::instance().Find(piece.id);
        if (piece.levelLimit != level || piece.quality != quality || !item) continue;
        const auto& roles = item->jobLimit.data;
        const bool fits =
            roles.empty() || roles[0] == 0 || std::ranges::find(roles, static_cast<int>(role)) != roles.end();
        const bool isDouble = std::ranges::any_of(pieces, [&](const auto* one) { return one->part == piece.part; });
        if (fits && !isDouble) pieces.push_back(&piece);
    }
    return pieces;
}

const InitialState<Msg::L2C_Bag> sBags([](Player& player, Msg::L2C_Bag& bag, int tag) {
    bag.BagTag = static_cast<BagTag>(tag);
    const uint32_t role = player.State<Msg::CharacterData>().UnitId;
    bag.Bag = std::make_shared<Msg::Bag>();
    bag.Bag->CurSize = bag.BagTag == BagTag::Pack ? VurHotfixRunTime::PackPlaces::Count({}) : kCells;
    if (bag.BagTag == BagTag::Equipbar) {
        for (const auto* piece : Outfit(role, 1, 0))
            if (piece->part <= 4) Put(*bag.Bag, piece->id, 1, piece->quality);
        for (const auto& worn : bag.Bag->Info) worn->Item->EquipData->IsOld = true;
    } else if (bag.BagTag == BagTag::Box) {
        const Goods goods[]{{114001, 1},  {102002, 3},  {102003, 2},  {102011, 5},  {104001, 20}, {104201, 2},
                            {105001, 10}, {106001, 6},  {106002, 5},  {106004, 4},  {106005, 3},  {106105, 2},
                            {106108, 2},  {106201, 5},  {106202, 5},  {107001, 12}, {107002, 6},  {107004, 3},
                            {107006, 2},  {109001, 30}, {109002, 10}, {109011, 20}, {113001, 5},  {113002, 2},
                            {115001, 20}, {119001, 1},  {105011, 1},  {120033, 1}};
        for (const Goods& one : goods) Put(*bag.Bag, one.id, static_cast<int>(one.count));
        for (const auto* piece : Outfit(role, 1, 1)) Put(*bag.Bag, piece->id, 1, piece->quality);
        for (const auto* piece : Outfit(role, 10, 2)) Put(*bag.Bag, piece->id, 1, piece->quality);
        for (const int ornament : {220701, 220801})
            if (ItemBaseManager::instance().Find(ornament)) Put(*bag.Bag, ornament, 1);
    }
});

const InitialState<Msg::L2C_ItemSysPack> sPacks([](Player&, Msg::L2C_ItemSysPack& pack, int tag) {
    pack.BagTag = static_cast<SysItemBagTag>(tag);
    const auto put = [&](int item, int count, int quality) {
        pack.Slot.push_back(std::make_shared<Msg::SysItemSlot>());
        pack.Slot.back()->Idx = static_cast<int64_t>(pack.Slot.size());
        pack.Slot.back()->Count = count;
        pack.Slot.back()->Item = MakeItem(item, quality);
    };
    if (pack.BagTag == SysItemBagTag::Gem)
        for (const auto& gem : GemBaseManager::instance().Rows()) {
            if (gem.gemLevel <= 2) put(gem.id, 4 - gem.gemLevel, -1);
        }
    else
        for (const int quality : {0, 0, 0, 0, 1, 1, 1, 2}) put(116000 + quality, 1, quality);
});

const InitialState<Msg::L2C_ItemSysCount> sCounts([](Player&, Msg::L2C_ItemSysCount& counts) {
    for (const Goods& one : {Goods{104000, 300}, {132001, 30}, {132002, 12}, {133001, 15}, {135150, 4}}) {
        counts.ItemCount.push_back(std::make_shared<Msg::ItemSysCount>());
        counts.ItemCount.back()->ItemId = one.id;
        counts.ItemCount.back()->Count = static_cast<int32_t>(one.count);
    }
});

// Removes the expiry dates that food in older databases has: on this server food doesn't spoil.
const When sEnters(Moment::Enters, [](Player& player) {
    for (const BagTag tag : {BagTag::Box, BagTag::Pack, BagTag::Gharry})
        for (const auto& slot : Bag(player, tag).Cells())
            if (slot->Item->FoodData) slot->Item->FoodData->Overdue = 0;
});

// ---- Showing and arranging the bags

const On<C2L_ReqBagCommand> sBag([](Player& player, const Msg::C2L_Bag& request) {
    player.SendMessage<C2L_RspBagCommand>(player.State<Msg::L2C_Bag>(static_cast<int>(request.BagTag)));
});

const On<C2L_ReqSysItemPack> sPack([](Player& player, const Msg::C2L_SysItemPack& request) {
    player.SendMessage<L2C_RspSysItemPack>(player.State<Msg::L2C_ItemSysPack>(static_cast<int>(request.BagTag)));
});

const On<C2L_ReqBagTidyCommand> sTidy([](Player& player, const Msg::C2L_BagTidy& request) {
    Bag(player, request.BagTag).Sort();
});

const On<C2L_BagExpand, L2C_BagExpand> sExpand([](Player& player, const Msg::C2L_BagExpand& request, auto&) {
    constexpr int kMost = 1000;
    Bag bag(player, BagTag::Box);
    if (request.Size < 1 || request.Size > kMost) Refuse();
    std::vector<Goods> price;
    for (int cell = bag.Size() + 1; cell <= bag.Size() + request.Size; ++cell) {
        const auto& row = Need(BackpackExpandBaseManager::instance().Find(cell));
        price.push_back({row.price.ItemID, row.price.CostNum});
    }
    Pay(player, price);
    bag.Resize(bag.Size() + request.Size);
});

const On<C2L_BagRead, L2C_BagRead> sRead([](Player& player, const Msg::C2L_BagRead& request, auto& reply) {
    for (const auto& slot : Bag(player, BagTag::Box).Cells()) {
        if (!slot->Item->EquipData || (request.IsSingle && slot->Index != request.SrcIdx)) continue;
        slot->Item->EquipData->IsOld = true;
        reply.SrcIdx.push_back(slot->Index);
    }
});

const On<C2L_ItemLock, L2C_ItemLock> sLock([](Player& player, const Msg::C2L_ItemLock& request, auto&) {
    Bag bag(player, request.BagTag);
    const auto slot = bag.At(request.SrcIdx);
    Need(slot).Item->IsLock = request.IsLock;
    bag.TellChanged(slot);
});

// ---- Using and selling items

// Reads ItemBase::num: "2008|0" on a card is its follower or pet, "10000" is how much an item gives.
int NumberIn(const ItemBase& item) { return std::atoi(item.num.c_str()); }

// Returns the goods that an item gives when it is used. A pack gives its row of RewardBase, a better chest also a piece
// of equipment.
std::vector<Goods> Contents(Player& player, const ItemBase& item) {
    using VurHotfixRunTime::ItemMainType;
    if (item.itemId == KnownItem::Tea) return {{KnownItem::Stamina, 2}};
    if (item.mainType == static_cast<int>(ItemMainType::ExpPill)) return {{KnownItem::Experience, NumberIn(item)}};
    if (item.mainType != static_cast<int>(ItemMainType::GiftPackage)) return {};
    std::vector<Goods> goods = RewardOf(player, item.itemId);
    const int luck = item.itemId == KnownItem::GoldenChest ? 4 : item.itemId == KnownItem::SilverChest ? 2 : 0;
    if (luck) goods.push_back(SomePiece(player, static_cast<int>(player.Character().Level), luck));
    return goods;
}

const On<C2L_ReqBagUseItemCommand, C2L_RspBagUpdateCommand> sUse([](Player& player,
                                                                    const Msg::C2L_BagUseItem& request) {
    constexpr int kFollowersCard = 15, kPetsCard = 16;
    Bag bag(player, request.BagTag);
    const Msg::Slot& slot = Need(bag.At(request.Index));
    const ItemBase& item = Need(ItemBaseManager::instance().Find(slot.Item->ItemId));
    const int count = std::max(request.Num, 1);
    if (item.canUse != 1 || count > slot.Count) Refuse();
    if (item.itemId == KnownItem::Sack)
        // Refuses to enlarge the bag beyond the largest size that the table has.
        Need(BackpackExpandBaseManager::instance().Find(bag.Size() + count));
    if (item.subType == kFollowersCard && OfferFollowers(player, item.itemId)) return;
    bag.Remove(request.Index, count);
    if (item.itemId == KnownItem::Sack) return bag.Resize(bag.Size() + count);
    const auto tell = [&](const Received& received) {
        if (!received.empty()) player.Send<L2C_UseItemObtainItem>([&](auto& reply) { reply.Oitem = received; });
    };
    if (item.subType == kFollowersCard) return tell(HireFollower(player, NumberIn(item)));
    if (item.subType == kPetsCard) return tell(AddPet(player, NumberIn(item)));
    std::vector<Goods> goods;
    for (int pack = 0; pack < count; ++pack)
        for (const Goods& one : Contents(player, item)) {
            const auto same = std::ranges::find_if(
                goods, [&](const Goods& other) { return other.id == one.id && other.quality < 0 && one.quality < 0; });
            same == goods.end() ? goods.push_back(one) : void(same->count += one.count);
        }
    if (goods.empty()) Refuse();
    tell(Give(player, goods));
});

const On<C2L_BagSell, L2C_BagSell> sSell([](Player& player, const Msg::C2L_BagSell& request, auto& reply) {
    Bag bag(player, request.SrcBagTag);
    std::vector<Goods> earned;
    for (const auto& sold : request.SellData) {
        const auto slot = bag.At(sold->SrcIdx);
        const auto* row = slot ? ItemBaseManager::instance().Find(slot->Item->ItemId) : nullptr;
        if (!row || row->canSold != 0 || slot->Item->IsLock || sold->Num < 1 || sold->Num > slot->Count) continue;
        const int quality = slot->Item->EquipData ? slot->Item->EquipData->Quality : 0;
        const int64_t money = SoldPrice(*row, quality) * sold->Num;
        earned.push_back({SoldCurrency(*row), money});
        reply.Count += static_cast<int32_t>(money);
        bag.Remove(sold->SrcIdx, sold->Num);
    }
    if (earned.empty()) Refuse();
    Give(player, earned);
});

const On<C2L_ReqItemSysCountSell, L2C_RspItemSysCountSell> sSellCounted([](Player& player,
                                                                           const Msg::C2L_ItemSysCountSell& request,
                                                                           auto& reply) {
    const ItemBase& row = Need(ItemBaseManager::instance().Find(request.ItemId));
    if (request.Count < 1) Refuse();
    Pay(player, {{request.ItemId, request.Count}});
    const int64_t money = int64_t{row.soldPrice} * request.Count;
    Give(player, {{SoldCurrency(row), money}});
    reply.Count = static_cast<int32_t>(money);
});

const On<C2L_ReqItemSysPackSell, L2C_RspItemSysPackSell> sSellOfPack([](Player& player,
                                                                        const Msg::C2L_ItemSysPackSell& request,
                                                                        auto& reply) {
    if (request.SellData.empty()) Refuse();
    for (const auto& sold : request.SellData) {
        const auto& pack = player.State<Msg::L2C_ItemSysPack>(static_cast<int>(request.BagTag));
        const auto slot = Find(pack.Slot, &Msg::SysItemSlot::Idx, sold->Idx);
        if (sold->Count < 1 || Need(slot).Count < sold->Count) Refuse();
        const auto item = slot->Item;
        const ItemBase& row = Need(ItemBaseManager::instance().Find(item->ItemId));
        const int64_t price = item->TreasureData ? SoldPrice(*item->TreasureData) : row.soldPrice;
        const int64_t money = price * sold->Count;
        for (int one = 0; one < sold->Count; ++one) TakeFromPack(player, request.BagTag, sold->Idx);
        Give(player, {{SoldCurrency(row), money}});
        reply.Count += static_cast<int32_t>(money);
    }
});

// Exchanges fragments for tickets; both are only counted and lie in no bag.
const On<C2L_ItemSysExchangeSell, L2C_ItemSysExchangeSell> sExchange([](Player& player,
                                                                        const Msg::C2L_ItemSysExchangeSell& request,
                                                                        auto& reply) {
    std::map<int32_t, int64_t> earned;
    for (const auto& sold : request.ItemCount) {
        const ItemBase& row = Need(ItemBaseManager::instance().Find(sold->ItemId));
        if (sold->Count < 1 || row.canSold != 0) Refuse();
        Pay(player, {{sold->ItemId, sold->Count}});
        earned[SoldCurrency(row)] += int64_t{row.soldPrice} * sold->Count;
    }
    if (earned.empty()) Refuse();
    std::vector<Goods> goods;
    for (const auto& [id, count] : earned) goods.push_back({id, count});
    reply.Items = Give(player, goods);
});

// ---- Moving items between the bags

const On<C2L_ReqBagClickMoveCommand, C2L_RspBagUpdateCommand> sMove([](Player& player,
                                                                       const Msg::C2L_BagClickMove& request) {
    if (request.SrcBagTag == request.DesBagTag) return;
    Bag from(player, request.SrcBagTag), to(player, request.DesBagTag);
    if (const auto slot = from.At(request.SrcIdx)) {
        const int count = slot->Count;
        const int left = to.Add(slot->Item, count);
        if (left == count) Refuse(ErrorCode::PackIsFull);
        from.Remove(request.SrcIdx, count - left);
    }
});

}  // namespace

}  // namespace practice
