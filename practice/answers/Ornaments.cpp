// Module 8, ornaments: feeding them, and washing their attributes.
#include "practice/Answer.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Pieces.h"
#include "protocol/BagCommands.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Equipment.h"
#include "tables/catalogue/Items.h"

namespace practice {

namespace {

using Lines = std::vector<std::shared_ptr<Msg::EquipAttr>>;
using Batch = Msg::L2C_OrnamentBatchWash;

constexpr int kCandidates = 5, kMoreByLevel = 99;  // row of MixedBase

const OrnamentsBase& RowOf(const Piece& piece) {
    Need(piece.Item().OrnamentData);
    return Need(OrnamentsBaseManager::instance().Find(piece.Item().ItemId, piece.Data().Quality));
}

// As many new lines as there are, already grown to the ornament's level.
Lines Roll(const Piece& piece) {
    const auto item = MakeItem(piece.Item().ItemId, piece.Data().Quality);
    SetLevel(*item, piece.Data().Slv);
    return Need(item->OrnamentData).OAttr;
}

// What a piece is worth as food.
int64_t Food(const Msg::Item& item) {
    const int quality = item.EquipData->Quality;
    int64_t worth = 0;
    if (const auto* row = EquipBaseNewManager::instance().Find(item.ItemId, quality)) worth = row->oranmentExp;
    if (const auto* row = DarkGoldenEquipBaseManager::instance().Find(item.ItemId, quality)) worth = row->oranmentExp;
    if (const auto* row = OrnamentsBaseManager::instance().Find(item.ItemId, quality)) worth = row->oranmentExp;
    return worth * (100 + MixedSetting(kMoreByLevel) * item.EquipData->Slv) / 100;
}

const On<C2L_OrnamentIntensify, L2C_OrnamentIntensify> sFeed([](Player& player,
                                                                const Msg::C2L_OrnamentIntensify& request,
                                                                auto& reply) {
    const Piece piece(player, request.BagTag, request.SrcIdx, request.Rid);
    const OrnamentsBase& row = RowOf(piece);
    if (piece.Data().Slv >= row.maxLV) Refuse();
    int64_t experience = 0;
    for (const auto& eaten : request.CostEquip) {
        Bag bag(player, eaten->BagTag);
        const auto item = Need(bag.At(eaten->SrcIdx)).Item;
        if (!item->EquipData || item->IsLock || item.get() == &piece.Item()) Refuse();
        experience += Food(*item);
        bag.Remove(eaten->SrcIdx, 1);
    }
    for (const auto& eaten : request.CostItem) {
        const auto accepted = std::ranges::find(row.oranmentCost.Data, eaten->ItemId, &OrnamentsBase::OranmentItem::ID);
        if (accepted == row.oranmentCost.Data.end() || eaten->Num < 1) Refuse();
        Pay(player, {{eaten->ItemId, eaten->Num}});
        experience += int64_t{accepted->Num} * eaten->Num;
    }
    if (experience < 1) Refuse();
    experience += piece.Item().OrnamentData->Exp;
    int level = piece.Data().Slv;
    for (const auto& steps = row.Exp.Data; level < std::min<int>(row.maxLV, static_cast<int>(steps.size())); ++level) {
        if (experience < steps[level]) break;
        experience -= steps[level];
    }
    piece.Item().OrnamentData->Exp = static_cast<int32_t>(experience);
    SetLevel(piece.Item(), level);
    piece.Changed();
    reply.Success = 1;
});

// ---- Washing one by one

const On<C2L_OrnamentWash, L2C_OrnamentWash> sWash([](Player& player, const Msg::C2L_OrnamentWash& request,
                                                      auto& reply) {
    const Piece piece(player, request.BagTag, request.SrcIdx, request.Rid);
    const OrnamentsBase& row = RowOf(piece);
    Pay(player, {{row.item.ID, row.item.Num}});
    piece.Item().OrnamentData->NAttr = Roll(piece);
    piece.Changed();
    reply.Success = 1;
});

const On<C2L_OrnamentWashSave> sKeep([](Player& player, const Msg::C2L_OrnamentWashSave& request) {
    const Piece piece(player, request.BagTag, request.SrcIdx, request.Rid);
    const auto washed = std::exchange(Need(piece.Item().OrnamentData).NAttr, {});
    if (washed.empty()) Refuse();
    if (request.IsSave) piece.Item().OrnamentData->OAttr = washed;
    piece.Changed();
});

// ---- Several at once; locked lines stay

const On<C2L_OrnamentBatchWash, L2C_OrnamentBatchWash> sBatch([](Player& player,
                                                                 const Msg::C2L_OrnamentBatchWash& request,
                                                                 auto& reply) {
    using Type = Msg::OrnamentWashBatchType;
    const Piece piece(player, request.BagTag, request.SrcIdx, request.Rid);
    const OrnamentsBase& row = RowOf(piece);
    Lines& lines = piece.Item().OrnamentData->OAttr;
    // Kept by place: another ornament there starts anew.
    const int place = static_cast<int>(request.BagTag) << 16 | request.SrcIdx;
    Batch& batch = player.State<Batch>(static_cast<int>(request.Rid % 1000) << 20 | place);
    const int self = piece.Item().ItemId * 10 + piece.Data().Quality;
    if (std::exchange(batch.RetCode, self) != self || batch.Lock.size() != lines.size()) {
        batch.BAttr.clear();
        batch.Lock.assign(lines.size(), false);
    }
    if (request.Type == Type::Lock) {
        const auto line = static_cast<size_t>(request.LAttrIdx);
        if (line >= lines.size()) Refuse();
        batch.Lock[line] = request.IsLock;
    } else if (request.Type == Type::Save) {
        const auto chosen = static_cast<size_t>(request.BAttrIdx);
        if (chosen >= batch.BAttr.size()) Refuse();
        lines = batch.BAttr[chosen]->NAttr;
        batch.BAttr.clear();
        piece.Changed();
    } else if (request.Type == Type::Wash) {
        const auto locked = static_cast<size_t>(std::ranges::count(batch.Lock, true));
        const auto& prices = row.BatchWashCost.Cost;
        if (prices.empty() || locked >= lines.size()) Refuse();
        const auto& price = prices[std::min(locked, prices.size() - 1)];
        Pay(player, {{price.ID, price.Num}});
        batch.BAttr.clear();
        for (int index = 0; index < kCandidates; ++index) {
            Lines rolled = Roll(piece);
            rolled.resize(lines.size(), lines.back());
            for (size_t line = 0; line < lines.size(); ++line)
                if (batch.Lock[line]) rolled[line] = lines[line];
            Add(batch.BAttr).NAttr = rolled;
        }
    }
    reply = batch;
    reply.RetCode = kOk;
    reply.Type = request.Type;
    reply.BagTag = request.BagTag;
    reply.SrcIdx = request.SrcIdx;
    reply.Rid = request.Rid;
});

}  // namespace

}  // namespace practice
