// Modules 8 and 45: the bags, the packs of gems and maps, and what is only counted.
#include "practice/Bags.h"

#include "practice/Character.h"
#include "practice/Companions.h"
#include "practice/Goods.h"
#include "practice/Results.h"
#include "protocol/BagCommands.h"
#include "protocol/ItemSysCountCommands.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Equipment.h"
#include "tables/catalogue/Items.h"

namespace practice {

namespace {

using Msg::BagTag;
using Msg::SysItemBagTag;

constexpr int kCells = 60, kCopper = 101001;

// ---- What a new character owns

void Put(Msg::Bag& bag, int item, int count, int quality = -1) {
    bag.Info.push_back(std::make_shared<Msg::Slot>());
    bag.Info.back()->Index = static_cast<int>(bag.Info.size()) - 1;
    bag.Info.back()->Count = count;
    bag.Info.back()->Item = MakeItem(item, quality);
}

// The pieces of a tier that the class may wear, one for each part of the body.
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

const AtFirst<Msg::L2C_Bag> sBags([](Session& session, Msg::L2C_Bag& bag) {
    const uint32_t role = session.Read<Msg::CharacterData>()->UnitId;
    bag.Bag = std::make_shared<Msg::Bag>();
    bag.Bag->CurSize = kCells;
    if (bag.BagTag == BagTag::Equipbar) {
        for (const auto* piece : Outfit(role, 1, 0))
            if (piece->part <= 4) Put(*bag.Bag, piece->id, 1, piece->quality);
    } else if (bag.BagTag == BagTag::Box) {
        const Goods goods[]{{114001, 1},  {102002, 3},  {102003, 2},  {102011, 5},  {104001, 20}, {104201, 2},
                            {105001, 10}, {106001, 6},  {106002, 5},  {106004, 4},  {106005, 3},  {106105, 2},
                            {106108, 2},  {106201, 5},  {106202, 5},  {107001, 12}, {107002, 6},  {107004, 3},
                            {107006, 2},  {109001, 30}, {109002, 10}, {109011, 20}, {113001, 5},  {113002, 2},
                            {115001, 20}, {119001, 1},  {120015, 1},  {120034, 1}};
        for (const auto& [item, count] : goods) Put(*bag.Bag, item, static_cast<int>(count));
        for (const auto* piece : Outfit(role, 1, 1)) Put(*bag.Bag, piece->id, 1, piece->quality);
        for (const auto* piece : Outfit(role, 10, 2)) Put(*bag.Bag, piece->id, 1, piece->quality);
        for (const int ornament : {220701, 220801})
            if (ItemBaseManager::instance().Find(ornament)) Put(*bag.Bag, ornament, 1);
    }
});

const AtFirst<Msg::L2C_ItemSysPack> sPacks([](Session&, Msg::L2C_ItemSysPack& pack) {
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
        for (const int quality : {0, 0, 1, 1, 2}) put(116001 + quality, 1, quality);
});

const AtFirst<Msg::L2C_ItemSysCount> sCounts([](Session&, Msg::L2C_ItemSysCount& counts) {
    for (const auto& [item, count] : {Goods{104000, 300}, {132001, 30}, {132002, 12}, {133001, 15}, {135150, 4}}) {
        counts.ItemCount.push_back(std::make_shared<Msg::ItemSysCount>());
        counts.ItemCount.back()->ItemId = item;
        counts.ItemCount.back()->Count = static_cast<int32_t>(count);
    }
});

// ---- Showing them

const On<C2L_ReqBagCommand> sBag([](Session& session, const Msg::C2L_Bag& request) {
    Msg::L2C_Bag bag;
    bag.BagTag = request.BagTag;
    session.Read(bag, static_cast<int>(request.BagTag));
    session.SendMessage<C2L_RspBagCommand>(bag);
});

const On<C2L_ReqSysItemPack> sPack([](Session& session, const Msg::C2L_SysItemPack& request) {
    Msg::L2C_ItemSysPack pack;
    pack.BagTag = request.BagTag;
    session.Read(pack, static_cast<int>(request.BagTag));
    session.SendMessage<L2C_RspSysItemPack>(pack);
});

const On<C2L_ReqBagTidyCommand> sTidy([](Session& session, const Msg::C2L_BagTidy& request) {
    Bag(session, request.BagTag).Sort();
});

const On<C2L_BagExpand> sExpand([](Session& session, const Msg::C2L_BagExpand& request) {
    Bag bag(session, BagTag::Box);
    std::vector<Goods> price;
    for (int cell = bag.Size() + 1; cell <= bag.Size() + request.Size; ++cell) {
        const auto* row = BackpackExpandBaseManager::instance().Find(cell);
        price.push_back(row ? Goods{row->price.ItemID, row->price.CostNum} : Goods{0, 1});
    }
    const bool isPaid = request.Size > 0 && request.Size <= 1000 && Take(session, price);
    if (isPaid) bag.Expand(request.Size);
    session.Send<L2C_BagExpand>([&](auto& reply) { reply.RetCode = isPaid ? kOk : kTooLittle; });
});

const On<C2L_BagRead> sRead([](Session& session, const Msg::C2L_BagRead& request) {
    Bag bag(session, BagTag::Box);
    session.Send<L2C_BagRead>([&](auto& reply) {
        for (const auto& slot : bag.Cells()) {
            if (!slot->Item->EquipData || (request.IsSingle && slot->Index != request.SrcIdx)) continue;
            slot->Item->EquipData->IsOld = true;
            reply.SrcIdx.push_back(slot->Index);
        }
    });
    bag.Keep();
});

const On<C2L_ItemLock> sLock([](Session& session, const Msg::C2L_ItemLock& request) {
    Bag bag(session, request.BagTag);
    const auto slot = bag.At(request.SrcIdx);
    if (slot) {
        slot->Item->IsLock = request.IsLock;
        bag.Changed(slot);
        bag.Save();
    }
    session.Send<L2C_ItemLock>([&](auto& reply) { reply.RetCode = slot ? kOk : kRefused; });
});

// ---- Using and selling

// "2008|0": the follower or pet whose card it is; "10000": how much it gives.
int Figure(const ItemBase& item) { return std::atoi(item.num.c_str()); }

std::vector<Goods> Contents(const ItemBase& item) {
    switch (item.itemId) {
        case 102002: return {{102001, 2}};  // tea
        case 102011:
        case 102012: return {{101004, Figure(item)}};  // experience
        case 114001: return {{101001, 5000}, {101003, 100}, {107001, 10}, {104001, 10}};
        case 114002: return {{101001, 2000}, {109001, 5}};
        case 114003: return {{101001, 8000}, {109002, 5}, {111021, 1}};
        case 114004: return {{101001, 20'000}, {101002, 50}, {109003, 5}};
        case 114005: return {{101003, 88}, {106105, 2}, {113001, 1}};
        default: return {};
    }
}

const On<C2L_ReqBagUseItemCommand> sUse([](Session& session, const Msg::C2L_BagUseItem& request) {
    constexpr int kSack = 102003;
    Bag bag(session, request.BagTag);
    const auto slot = bag.At(request.Index);
    const auto* item = slot ? ItemBaseManager::instance().Find(slot->Item->ItemId) : nullptr;
    const int count = std::max(request.Num, 1);
    if (!item || item->canUse != 1 || count > slot->Count) return;
    const auto contents = Contents(*item);
    const int companion = item->subType == 15 || item->subType == 16 ? Figure(*item) : 0;
    if (contents.empty() && !companion && item->itemId != kSack) return;
    bag.Remove(request.Index, count);
    bag.Save();
    if (item->itemId == kSack) return bag.Expand(count);
    if (companion) return item->subType == 15 ? AddFollower(session, companion) : AddPet(session, companion);
    std::vector<Goods> goods;
    for (const auto& one : contents) goods.push_back({one.id, one.count * count});
    const Received received = Give(session, goods);
    session.Send<L2C_UseItemObtainItem>([&](auto& reply) { reply.Oitem = received; });
});

// The price of a piece rises with its quality.
int Price(const Msg::Item& item, const ItemBase& row) {
    const int quality = item.EquipData ? item.EquipData->Quality : 0;
    const auto* piece = EquipBaseNewManager::instance().Find(row.itemId, quality);
    return row.soldPrice * (100 + (piece ? piece->priceNum : 0)) / 100;
}

const On<C2L_BagSell> sSell([](Session& session, const Msg::C2L_BagSell& request) {
    Bag bag(session, request.SrcBagTag);
    std::map<int32_t, int64_t> earned;
    int64_t total = 0;
    for (const auto& sold : request.SellData) {
        const auto slot = bag.At(sold->SrcIdx);
        const auto* row = slot ? ItemBaseManager::instance().Find(slot->Item->ItemId) : nullptr;
        if (!row || row->canSold != 0 || slot->Item->IsLock || sold->Num < 1 || sold->Num > slot->Count) continue;
        const int64_t money = int64_t{Price(*slot->Item, *row)} * sold->Num;
        earned[row->currencyType ? row->currencyType : kCopper] += money;
        total += money;
        bag.Remove(sold->SrcIdx, sold->Num);
    }
    bag.Save();
    std::vector<Goods> goods;
    for (const auto& [money, count] : earned) goods.push_back({money, count});
    Give(session, goods);
    session.Send<L2C_BagSell>([&](auto& reply) {
        reply.RetCode = earned.empty() ? kRefused : 0;
        reply.Count = static_cast<int32_t>(total);
    });
});

const On<C2L_ReqItemSysCountSell> sSellCounted([](Session& session, const Msg::C2L_ItemSysCountSell& request) {
    const auto* row = ItemBaseManager::instance().Find(request.ItemId);
    const bool isSold = row && request.Count > 0 && Take(session, {{request.ItemId, request.Count}});
    const int64_t money = isSold ? int64_t{row->soldPrice} * request.Count : 0;
    if (isSold) Give(session, {{row->currencyType ? row->currencyType : kCopper, money}});
    session.Send<L2C_RspItemSysCountSell>([&](auto& reply) {
        reply.RetCode = isSold ? kOk : kRefused;
        reply.Count = static_cast<int32_t>(money);
    });
});

// ---- Moving and wearing

const On<C2L_ReqBagClickMoveCommand> sMove([](Session& session, const Msg::C2L_BagClickMove& request) {
    if (request.SrcBagTag == request.DesBagTag) return;
    Bag from(session, request.SrcBagTag), to(session, request.DesBagTag);
    if (const auto slot = from.At(request.SrcIdx)) {
        const int count = slot->Count;
        const int left = to.Add(slot->Item, count);
        from.Remove(request.SrcIdx, count - left);
    }
    to.Save();
    from.Save();
});

// Which part of the body, and from what level on.
std::pair<int, int> Place(const Msg::Item& item) {
    if (!item.EquipData) return {};
    const int quality = item.EquipData->Quality;
    if (const auto* piece = EquipBaseNewManager::instance().Find(item.ItemId, quality))
        return {piece->part, piece->levelLimit};
    if (const auto* dark = DarkGoldenEquipBaseManager::instance().Find(item.ItemId, quality))
        return {dark->part, dark->levelLimit};
    if (const auto* ornament = OrnamentsBaseManager::instance().Find(item.ItemId, quality))
        return {ornament->part, ornament->levelLimit};
    return {};
}

void Move(Bag& from, const std::shared_ptr<Msg::Slot>& slot, Bag& to) {
    const auto item = slot->Item;
    from.Remove(slot->Index, 1);
    to.Add(item, 1);
}

const On<C2L_BagTakeOnEquip> sTakeOn([](Session& session, const Msg::C2L_BagTakeOnEquip& request) {
    Bag box(session, BagTag::Box), worn(session, BagTag::Equipbar);
    const auto slot = box.At(request.SrcIdx);
    if (!slot) return;
    const auto [part, level] = Place(*slot->Item);
    if (part == 0 || static_cast<int>(session.Read<Msg::CharacterData>()->Level) < level) return;
    const auto same = [part = part](const auto& other) { return Place(*other->Item).first == part; };
    const auto before = std::ranges::find_if(worn.Cells(), same);
    const auto old = before == worn.Cells().end() ? nullptr : *before;
    if (old && request.IsInherit) std::swap(slot->Item->EquipData->Slv, old->Item->EquipData->Slv);
    slot->Item->EquipData->IsOld = true;
    box.Remove(slot->Index, 1);
    if (old) Move(worn, old, box);
    worn.Add(slot->Item, 1);
    box.Save();
    worn.Save();
    RefreshAttributes(session);
});

const On<C2L_BagTakeOffEquip> sTakeOff([](Session& session, const Msg::C2L_BagTakeOffEquip& request) {
    Bag box(session, BagTag::Box), worn(session, BagTag::Equipbar);
    const auto slot = worn.At(request.SrcIdx);
    if (!slot || box.IsFull()) return;
    Move(worn, slot, box);
    box.Save();
    worn.Save();
    RefreshAttributes(session);
});

}  // namespace

}  // namespace practice
