// Module 8, ornaments: feeding them, and washing their attributes.
#include "practice/Answer.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Pieces.h"
#include "protocol/BagCommands.h"
#include "rules/OrnamentGrowth.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Equipment.h"
#include "tables/catalogue/Items.h"

namespace practice {

namespace {

using Lines = std::vector<std::shared_ptr<Msg::EquipAttr>>;
using Batch = Msg::L2C_OrnamentBatchWash;
using VurHotfixRunTime::FoodValue;
using VurHotfixRunTime::GrowthAfter;

constexpr int kCandidates = 5;

const OrnamentsBase& RowOf(const Piece& piece) {
    Need(piece.Item().OrnamentData);
    return Need(OrnamentsBaseManager::instance().Find(piece.Item().ItemId, piece.Data().Quality));
}

// Rolls new attribute lines, as strong as the ornament's level makes them.
Lines Roll(const Piece& piece, int count, const std::set<int>& without = {}) {
    Lines lines = RollLines(RowOf(piece), count, without);
    for (const auto& line : lines) {
        const int step = line->NextValue - line->Value;
        line->Value += step * piece.Data().Slv;
        line->NextValue = line->Value + step;
    }
    return lines;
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
        experience += FoodValue(item->ItemId, item->EquipData->Quality, item->EquipData->Slv);
        bag.Remove(eaten->SrcIdx, 1);
    }
    for (const auto& eaten : request.CostItem) {
        const auto accepted = std::ranges::find(row.oranmentCost.Data, eaten->ItemId, &OrnamentsBase::OranmentItem::ID);
        if (accepted == row.oranmentCost.Data.end() || eaten->Num < 1) Refuse();
        Pay(player, {{eaten->ItemId, eaten->Num}});
        experience += int64_t{accepted->Num} * eaten->Num;
    }
    if (experience < 1) Refuse();
    const auto grown = GrowthAfter(row, {piece.Data().Slv, piece.Item().OrnamentData->Exp}, experience);
    piece.Item().OrnamentData->Exp = static_cast<int32_t>(grown.experience);
    SetLevel(piece.Item(), grown.level);
    piece.TellChanged();
    reply.Success = 1;
});

// ---- Washing: rolls one new set of attributes, which the player keeps or drops

const On<C2L_OrnamentWash, L2C_OrnamentWash> sWash([](Player& player, const Msg::C2L_OrnamentWash& request,
                                                      auto& reply) {
    const Piece piece(player, request.BagTag, request.SrcIdx, request.Rid);
    const OrnamentsBase& row = RowOf(piece);
    Pay(player, {{row.item.ID, row.item.Num}});
    piece.Item().OrnamentData->NAttr = Roll(piece, row.arrtibuteNum);
    piece.TellChanged();
    reply.Success = 1;
});

const On<C2L_OrnamentWashSave, C2L_RspBagUpdateCommand> sKeep([](Player& player,
                                                                 const Msg::C2L_OrnamentWashSave& request) {
    const Piece piece(player, request.BagTag, request.SrcIdx, request.Rid);
    const auto washed = std::exchange(Need(piece.Item().OrnamentData).NAttr, {});
    if (washed.empty()) Refuse();
    if (request.IsSave) piece.Item().OrnamentData->OAttr = washed;
    piece.TellChanged();
});

// ---- Washing in a batch: rolls several sets to choose from; locked lines stay

// Groups attributes into lines as the player counts them: the attack's two halves are one line.
std::vector<Lines> GroupedLines(const Lines& attributes) {
    constexpr int kGreatestAttack = 3;
    std::vector<Lines> lines;
    for (const auto& attribute : attributes) {
        if (attribute->Id != kGreatestAttack || lines.empty()) lines.emplace_back();
        lines.back().push_back(attribute);
    }
    return lines;
}

// Returns a number that changes when the ornament in this place is replaced, or reaches another level.
int32_t MarkOf(const Lines& attributes) {
    uint32_t mark = 1;
    for (const auto& attribute : attributes)
        mark = mark * 31 + static_cast<uint32_t>(attribute->Id * 10'000 + attribute->Value);
    return static_cast<int32_t>(mark);
}

// Returns the locked lines in their places, with new lines of other kinds between them.
Lines WashUnlocked(const Piece& piece, const std::vector<Lines>& lines, const std::vector<bool>& locks) {
    std::set<int> kept;
    for (size_t line = 0; line < lines.size(); ++line)
        if (locks[line]) kept.insert(lines[line].front()->Id);
    const auto rolled = GroupedLines(Roll(piece, static_cast<int>(lines.size() - kept.size()), kept));
    Lines washed;
    auto next = rolled.begin();
    for (size_t line = 0; line < lines.size(); ++line) {
        if (!locks[line] && next == rolled.end()) break;
        const Lines& one = locks[line] ? lines[line] : *next++;
        washed.insert(washed.end(), one.begin(), one.end());
    }
    return washed;
}

const On<C2L_OrnamentBatchWash, L2C_OrnamentBatchWash> sBatch([](Player& player,
                                                                 const Msg::C2L_OrnamentBatchWash& request,
                                                                 auto& reply) {
    using Type = Msg::OrnamentWashBatchType;
    const Piece piece(player, request.BagTag, request.SrcIdx, request.Rid);
    const OrnamentsBase& row = RowOf(piece);
    Lines& attributes = piece.Item().OrnamentData->OAttr;
    const auto lines = GroupedLines(attributes);
    // Keeps the washed lines by the ornament's place. Another ornament in that place begins without any.
    const int place = static_cast<int>(request.BagTag) << 16 | request.SrcIdx;
    Batch& batch = player.State<Batch>(static_cast<int>(request.Rid % 1000) << 20 | place);
    const int32_t mark = MarkOf(attributes);
    if (std::exchange(batch.RetCode, mark) != mark) {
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
        attributes = batch.BAttr[chosen]->NAttr;
        // The chosen lines may be older than a lock, and lack the line that was locked: then that lock is opened.
        const auto saved = GroupedLines(attributes);
        for (size_t line = 0; line < batch.Lock.size(); ++line)
            if (line >= saved.size() || MarkOf(saved[line]) != MarkOf(lines[line])) batch.Lock[line] = false;
        batch.BAttr.clear();
        batch.RetCode = MarkOf(attributes);
        piece.TellChanged();
    } else if (request.Type == Type::Wash) {
        const auto locked = static_cast<size_t>(std::ranges::count(batch.Lock, true));
        const auto& prices = row.BatchWashCost.Cost;
        if (prices.empty() || locked >= lines.size()) Refuse();
        const auto& price = prices[std::min(locked, prices.size() - 1)];
        Pay(player, {{price.ID, price.Num}});
        batch.BAttr.clear();
        for (int index = 0; index < kCandidates; ++index)
            Add(batch.BAttr).NAttr = WashUnlocked(piece, lines, {batch.Lock.begin(), batch.Lock.end()});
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
