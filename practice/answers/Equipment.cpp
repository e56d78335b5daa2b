// Module 8, the smithy: strengthening, gems, melting, recovering, recasting and composing equipment.
#include "tables/catalogue/Equipment.h"
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Pieces.h"
#include "practice/Tasks.h"
#include "protocol/BagCommands.h"
#include "protocol/CreateRole.h"
#include "protocol/ItemSysCount.h"
#include "protocol/ItemSysCountCommands.h"
#include "rules/ItemPairs.h"
#include "rules/Rules.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Texts.h"

namespace practice {

namespace {

using Msg::BagTag;
namespace Rules = VurHotfixRunTime::Rules;

constexpr int kOrnament = 3, kMostSockets = 3, kBestQuality = 6;
constexpr int kResetPrice = 1214, kPunchingPrice = 1216;  // rows of MessyBase

// Calls `use` with the row of an ordinary or a dark-golden piece: both have the same price fields.
template <class Use>
void WithRow(const Msg::Item& item, const Use& use) {
    const int quality = item.EquipData->Quality;
    if (const auto* row = EquipBaseNewManager::instance().Find(item.ItemId, quality)) return use(*row);
    use(Need(DarkGoldenEquipBaseManager::instance().Find(item.ItemId, quality)));
}

Received Hand(Player& player, const std::shared_ptr<Msg::Item>& item) {
    if (Bag(player, BagTag::Box).Add(item, 1) > 0) Refuse(ErrorCode::PackIsFull);
    Received received;
    Msg::ItemData& data = Add(received);
    data.Count = 1;
    data.Item = item;
    return received;
}

// Returns the materials that come back: a part of all that was spent on strengthening.
std::vector<Goods> Returned(const Msg::Item& item, int (*partOf)(int64_t spent)) {
    std::map<int32_t, int64_t> sums;
    WithRow(item, [&](const auto& row) {
        const auto& levels = row.strengthenCost.data;
        for (size_t level = 0; level < std::min<size_t>(item.EquipData->Slv, levels.size()); ++level)
            for (const auto& cost : levels[level].data) sums[cost.ID] += cost.Num;
    });
    std::vector<Goods> goods;
    for (const auto& [id, count] : sums) goods.push_back({id, partOf(count)});
    return goods;
}

const On<C2L_EquipIntensify, L2C_EquipIntensify> sStrengthen([](Player& player, const Msg::C2L_EquipIntensify& request,
                                                                auto& reply) {
    const Piece piece(player, request.BagTag, request.SrcIdx, request.Rid);
    WithRow(piece.Item(), [&](const auto& row) {
        const auto level = static_cast<size_t>(piece.Data().Slv);
        if (piece.Data().Slv >= row.strengthenmaxlv || level >= row.strengthenCost.data.size()) Refuse();
        std::vector<Goods> price;
        for (const auto& cost : row.strengthenCost.data[level].data) price.push_back({cost.ID, cost.Num});
        Pay(player, price);
    });
    SetLevel(piece.Item(), piece.Data().Slv + 1);
    piece.TellChanged();
    Progress(player, Deed::Strengthen);
    reply.Success = 1;
});

// ---- Setting gems into pieces, and making better gems

const On<C2L_EquipInlay, L2C_EquipInlay> sInlay([](Player& player, const Msg::C2L_EquipInlay& request, auto& reply) {
    const Piece piece(player, request.BagTag, request.SrcIdx, request.Rid);
    if (request.InlayData.empty()) Refuse();
    for (const auto& inlay : request.InlayData) {
        const auto index = static_cast<size_t>(inlay->ToIdx);
        if (index >= piece.Data().GemInfo.size()) Refuse();
        Msg::GemInfo& socket = *piece.Data().GemInfo[index];
        const auto& gems = player.State<Msg::L2C_ItemSysPack>(static_cast<int>(Msg::SysItemBagTag::Gem)).Slot;
        const auto gem = Need(Find(gems, &Msg::SysItemSlot::Idx, inlay->GemIdx)).Item;
        if (socket.GemId || Need(GemBaseManager::instance().Find(gem->ItemId)).gemType != socket.GemType) Refuse();
        TakeFromPack(player, Msg::SysItemBagTag::Gem, inlay->GemIdx);
        socket.GemId = gem->ItemId;
        if (gem->GemData) socket.Attrs = gem->GemData->Attrs;
    }
    piece.TellChanged();
    reply.Success = 1;
});

const On<C2L_EquipRemoveGem, L2C_EquipRemoveGem> sRemoveGem([](Player& player, const Msg::C2L_EquipRemoveGem& request,
                                                               auto& reply) {
    const Piece piece(player, request.BagTag, request.SrcIdx, request.Rid);
    const auto index = static_cast<size_t>(request.ToIdx);
    if (index >= piece.Data().GemInfo.size()) Refuse();
    Msg::GemInfo& socket = *piece.Data().GemInfo[index];
    const auto& gem = Need(GemBaseManager::instance().Find(socket.GemId));
    Pay(player, {{gem.removeGemCost.ID, gem.removeGemCost.Num}});
    Give(player, {{std::exchange(socket.GemId, 0), 1}});
    socket.Attrs.clear();
    piece.TellChanged();
    reply.Success = 1;
});

const On<C2L_GemSynthetic, L2C_GemSynthetic> sMixGems([](Player& player, const Msg::C2L_GemSynthetic& request, auto&) {
    const auto& gem = Need(GemBaseManager::instance().Find(request.GemId));
    if (!gem.compoundGemId || gem.num < 1 || request.Num < 1) Refuse();
    Pay(player, {{gem.id, int64_t{gem.num} * request.Num}});
    Give(player, {{gem.compoundGemId, request.Num}});
    constexpr int kFine = 5;
    if (gem.gemLevel + 1 >= kFine) Progress(player, Deed::MakeFineGem, request.Num);
});

// ---- Melting and mixing, which use up pieces

// Takes the pieces in these cells out of the main bag and returns them. Refuses locked pieces and ornaments.
std::vector<std::shared_ptr<Msg::Item>> UseUp(Player& player, const std::vector<int32_t>& places) {
    Bag box(player, BagTag::Box);
    std::vector<std::shared_ptr<Msg::Item>> items;
    for (const int place : places) {
        const auto item = Need(box.At(place)).Item;  // a place named twice is refused: its piece is gone
        const auto& row = Need(ItemBaseManager::instance().Find(item->ItemId));
        if (!item->EquipData || item->IsLock || row.subType == kOrnament) Refuse();
        box.Remove(place, 1);
        items.push_back(item);
    }
    if (items.empty()) Refuse();
    return items;
}

const On<C2L_EquipMelting, L2C_EquipMelting> sMelt([](Player& player, const Msg::C2L_EquipMelting& request,
                                                      auto& reply) {
    int quality = kBestQuality;
    for (const auto& item : UseUp(player, request.EquipIdx)) quality = std::min(quality, item->EquipData->Quality);
    const auto& row = Need(EquipMeltingBaseManager::instance().Find(quality));
    reply.Oitem = Give(player, {{row.num.ID, row.num.Num}});
});

// Returns the pieces of this quality for the character's class that have the lowest level limit, but at least `level`.
std::vector<int> NextKind(Player& player, int quality, int level) {
    const int role = static_cast<int>(player.Character().UnitId);
    std::map<int, std::vector<int>> kinds;
    for (const auto& row : EquipBaseNewManager::instance().Rows())
        if (row.quality == quality && row.levelLimit >= level && Rules::FitsClass(row.id, role))
            kinds[row.levelLimit].push_back(row.id);
    return kinds.empty() ? std::vector<int>() : kinds.begin()->second;
}

// Turns pieces of one quality into one piece of the next quality.
const On<C2L_EquipMix, L2C_EquipMix> sMix([](Player& player, const Msg::C2L_EquipMix& request, auto& reply) {
    const auto items = UseUp(player, request.EquipIdx);
    const int quality = items.front()->EquipData->Quality;
    if (items.size() < 2 ||
        !std::ranges::all_of(items, [&](const auto& one) { return one->EquipData->Quality == quality; }))
        Refuse();
    std::vector<int> better;
    for (const auto& item : items)
        if (EquipBaseNewManager::instance().Find(item->ItemId, quality + 1)) better.push_back(item->ItemId);
    if (better.empty()) better = NextKind(player, quality + 1, FitOf(*items.front()).level);
    if (better.empty()) Refuse();
    reply.Oitem = Hand(player, MakeItem(better[Random(0, static_cast<int>(better.size()) - 1)], quality + 1));
});

const On<C2L_EquipRecycle, L2C_EquipRecycle> sRecover([](Player& player, const Msg::C2L_EquipRecycle& request,
                                                         auto& reply) {
    const Piece piece(player, request.BagTag, request.SrcIdx);
    Msg::Item& item = piece.Item();
    if (item.IsLock || piece.Data().Slv < 1) Refuse();
    std::vector<Goods> back;
    if (const auto* row = OrnamentsBaseManager::instance().Find(item.ItemId, piece.Data().Quality)) {
        int64_t experience = Need(item.OrnamentData).Exp;
        for (int level = 0; level < std::min<int>(piece.Data().Slv, static_cast<int>(row->Exp.Data.size())); ++level)
            experience += row->Exp.Data[level];
        Pay(player, {{row->returnCost.ID, row->returnCost.Num}});
        if (!row->oranmentCost.Data.empty() && row->oranmentCost.Data.front().Num > 0) {
            const auto& food = row->oranmentCost.Data.front();
            back = {{food.ID, Rules::ReturnedByRecovery(experience / food.Num)}};
        }
        item.OrnamentData->Exp = 0;
    } else {
        WithRow(item, [&](const auto& one) { Pay(player, {{one.recoverCost.ID, one.recoverCost.Num}}); });
        back = Returned(item, Rules::ReturnedByRecovery);
    }
    SetLevel(item, 0);
    piece.TellChanged();
    reply.Oitem = Give(player, back);
});

// ---- Recasting: new attributes or one more socket for a piece

// Reads a price from MessyBase: "item-count|item-count|...", one for each quality.
Goods PriceByQuality(int row, int quality) {
    const auto prices = VurHotfixRunTime::ParsePairGroups(Need(MessyBaseManager::instance().Find(row)).content);
    const auto index = static_cast<size_t>(quality);
    if (index >= prices.size() || prices[index].empty()) Refuse();
    const auto& [id, count] = prices[index].front();
    return {id, count};
}

const On<C2L_BagEquipWash, L2C_BagEquipWash> sRecast([](Player& player, const Msg::C2L_BagEquipWash& request,
                                                        auto& reply) {
    const Piece piece(player, request.BagTag, request.SrcIdx, request.Rid);
    Msg::EquipData& data = piece.Data();
    reply.OptType = request.OptType;
    if (piece.Item().IsLock) Refuse();
    if (request.OptType == Msg::EquipWashType::WashTypeReset) {
        Pay(player, {PriceByQuality(kResetPrice, data.Quality)});
        const auto back = Returned(piece.Item(), Rules::ReturnedByRecast);
        const auto sockets = data.GemInfo;
        data = *MakeItem(piece.Item().ItemId, data.Quality)->EquipData;
        data.GemInfo = sockets;
        data.IsOld = true;  // the piece is not shown as new
        reply.Oitem = Give(player, back);
    } else if (request.OptType == Msg::EquipWashType::WashTypePunching && data.GemInfo.size() < kMostSockets) {
        Pay(player, {PriceByQuality(kPunchingPrice, data.Quality)});
        Add(data.GemInfo).GemType =
            1 + piece.Item().ItemId % 9;  // the same for all pieces of a kind: journeys rely on it
    } else {
        Refuse();
    }
    piece.TellChanged();
});

// ---- Composing items from fragments or chips

Received Compose(Player& player, int fragment) {
    const auto& row = Need(DarkGoldenComposeBaseManager::instance().Find(fragment));
    if (row.num < 1) Refuse();
    Pay(player, {{fragment, row.num}});
    return Hand(player, MakeItem(row.DGequipId));
}
const On<C2L_ReqSysDarkGoldenCompose, L2C_RspSysDarkGoldenCompose> sComposeCounted(
    [](Player& player, const Msg::C2L_SysDarkGoldenCompose& request, auto& reply) {
        reply.Oitem = Compose(player, request.ItemId);
    });
const On<C2L_DarkGoldenCompose, L2C_DarkGoldenCompose> sCompose([](Player& player,
                                                                   const Msg::C2L_DarkGoldenCompose& request,
                                                                   auto& reply) {
    reply.Oitem = Compose(player, Need(Bag(player, BagTag::Box).At(request.EquipIdx)).Item->ItemId);
});

// Joins chips into an item. Their ItemBase::num, "count|...", says how many one item takes.
const On<C2L_BagChipMixed, L2C_BagChipMixed> sChips([](Player& player, const Msg::C2L_BagChipMixed& request,
                                                       auto& reply) {
    const int needed = std::atoi(Need(ItemBaseManager::instance().Find(request.ItemId)).num.c_str());
    const auto& rows = ItemBaseManager::instance().Rows();
    const auto made = std::ranges::find(rows, request.ItemId, &ItemBase::ComMaterial);
    if (made == rows.end() || needed < 1 || request.Count < 1) Refuse();
    Pay(player, {{request.ItemId, int64_t{needed} * request.Count}});
    reply.Oitem = Give(player, {{made->itemId, request.Count}});
});

}  // namespace

}  // namespace practice
