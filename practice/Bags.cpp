#include "practice/Bags.h"

#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Moments.h"
#include "practice/Pieces.h"
#include "protocol/BagCommands.h"
#include "protocol/Units.h"
#include "rules/ItemMainType.h"
#include "rules/OrnamentGrowth.h"
#include "rules/OutsideBags.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Equipment.h"
#include "tables/catalogue/Items.h"

namespace practice {

namespace {

using VurHotfixRunTime::ItemMainType, VurHotfixRunTime::NeededExperience;

int Stack(int item) {
    const auto* row = ItemBaseManager::instance().Find(item);
    return row ? std::max(row->addNum, 1) : 1;
}

// ---- Making equipment and ornaments

// Makes an attribute line. Each level adds `share` hundredths of a percent of `value`.
std::shared_ptr<Msg::EquipAttr> Line(int type, int value, bool isRate, int share = 1000) {
    auto line = std::make_shared<Msg::EquipAttr>();
    line->Id = type;
    line->Value = value;
    line->Tag = isRate;
    line->NextValue = value + std::max(value * share / 10'000, 1);
    return line;
}

template <class Row>
void RollBase(Msg::EquipData& equipment, const Row* row) {
    constexpr int kLeastAttack = 2, kGreatestAttack = 3;
    if (!row) return;
    int least = 0;  // the rolled least attack: the greatest attack is never below it
    for (const auto& range : row->basisAttribute.data) {
        const int from = range.Id == kGreatestAttack ? std::max(range.FrontNum, least) : range.FrontNum;
        const int value = Random(from, std::max(from, range.LastNum));
        if (range.Id == kLeastAttack) least = value;
        equipment.BaseAttr.push_back(Line(range.Id, value, range.Type, row->basisStrengthenNum1));
    }
}

// Rolls a piece's extra attribute lines, up to 4 by its quality, and its sockets: "1-3" means one to three sockets.
void RollExtra(Msg::EquipData& equipment, const std::string& sockets) {
    for (int line = 0; line < std::min(equipment.Quality, 4); ++line) AddExtraLine(equipment);
    int first = 0, last = 0;
    std::sscanf(sockets.c_str(), "%d-%d", &first, &last);
    for (int socket = Random(first, last); socket > 0; --socket) {
        equipment.GemInfo.push_back(std::make_shared<Msg::GemInfo>());
        equipment.GemInfo.back()->GemType = Random(1, 9);
    }
}

void RollOrnament(Msg::Item& item) {
    const int quality = item.EquipData->Quality;
    const auto* row = OrnamentsBaseManager::instance().Find(item.ItemId, quality);
    if (!row) return;
    item.OrnamentData = std::make_shared<Msg::OrnamentData>();
    item.OrnamentData->OAttr = RollLines(*row, row->arrtibuteNum);
    std::vector<int> names;
    for (const auto& name : OrnamentNameBaseManager::instance().Rows())
        if (name.quality == quality) names.push_back(name.id);
    if (!names.empty()) item.OrnamentData->NameId = names[Random(0, static_cast<int>(names.size()) - 1)];
}

void MakeEquipment(Msg::Item& item, int quality) {
    item.EquipData = std::make_shared<Msg::EquipData>();
    item.EquipData->Quality = quality;
    const auto* row = EquipBaseNewManager::instance().Find(item.ItemId, quality);
    const auto* dark = DarkGoldenEquipBaseManager::instance().Find(item.ItemId, quality);
    RollBase(*item.EquipData, row);
    RollBase(*item.EquipData, dark);
    RollOrnament(item);
    if (row || dark) RollExtra(*item.EquipData, row ? row->gemTroughNum : dark->gemTroughNum);
    item.EquipData->FightVal = item.EquipData->InitFv = Worth(item);
}

// Returns the factor for an ornament's attributes: its price of strengthening, divided by the lowest such price among
// ornaments of its quality.
double GrowthOf(const OrnamentsBase& ornament) {
    const int64_t price = NeededExperience(ornament, 0);
    int64_t least = price;
    for (const auto& row : OrnamentsBaseManager::instance().Rows())
        if (row.quality == ornament.quality) least = std::min(least, NeededExperience(row, 0));
    return least > 0 ? static_cast<double>(price) / static_cast<double>(least) : 1;
}

}  // namespace

std::vector<std::shared_ptr<Msg::EquipAttr>> RollLines(const OrnamentsBase& ornament, int count,
                                                       const std::set<int>& without) {
    constexpr int kLeastAttack = 2, kGreatestAttack = 3;
    const auto grown = [growth = GrowthOf(ornament)](int value) {
        return static_cast<int>(std::lround(value * growth));
    };
    std::vector<std::shared_ptr<Msg::EquipAttr>> lines;
    const auto add = [&](int type, const std::string& region, int step, bool isRate) {
        int from = 0, to = 0;
        std::sscanf(region.c_str(), "%d-%d", &from, &to);
        lines.push_back(Line(type, Random(grown(from), grown(to)), isRate));
        lines.back()->NextValue = lines.back()->Value + grown(step);
    };
    std::vector<const OrnamentAttributeBase*> kinds;
    for (const auto& kind : OrnamentAttributeBaseManager::instance().Rows())
        if (!without.contains(kind.attributeId)) kinds.push_back(&kind);
    for (; count > 0 && !kinds.empty(); --count) {
        const auto chosen = kinds.begin() + Random(0, static_cast<int>(kinds.size()) - 1);
        const OrnamentAttributeBase& kind = **chosen;
        add(kind.attributeId, kind.attributeRegion, kind.StrengthenNum1, kind.accountType);
        if (kind.attributeId == kLeastAttack)
            add(kGreatestAttack, kind.MaxAttackRegion, kind.StrengthenNum2, kind.accountType);
        kinds.erase(chosen);
    }
    return lines;
}

// Returns the battle for a treasure map: the better the map, the later its battle stands in the table.
const BattleBase* LeadsTo(int map) {
    const auto* row = ItemBaseManager::instance().Find(map);
    const BattleBase* place = nullptr;
    int left = row ? std::max(row->quality, 1) : 0;
    for (const auto& battle : BattleBaseManager::instance().Rows())
        if (battle.levelType == BattleBase::TreasureMap && left-- > 0) place = &battle;
    return place;
}

std::shared_ptr<Msg::Item> MakeItem(int id, int quality) {
    auto item = std::make_shared<Msg::Item>();
    item->ItemId = id;
    const auto* row = ItemBaseManager::instance().Find(id);
    if (!row) return item;
    const auto kind = static_cast<ItemMainType>(row->mainType);
    if (kind == ItemMainType::Equip) MakeEquipment(*item, quality < 0 ? row->quality : quality);
    constexpr int kIngredient = 1;  // ItemBase::subType
    if (kind == ItemMainType::Nourriture && row->subType != kIngredient)
        item->FoodData = std::make_shared<Msg::FoodData>();  // has no expiry date: food doesn't spoil
    if (kind == ItemMainType::Gemstone) item->GemData = std::make_shared<Msg::GemData>();
    if (VurHotfixRunTime::IsTreasureMap(row)) {
        item->TreasureData = std::make_shared<Msg::TreasureData>();
        item->TreasureData->Quality = quality < 0 ? row->quality : quality;
        const BattleBase* place = LeadsTo(id);
        item->TreasureData->Lv = place ? place->monsterLv : 1;
    }
    return item;
}

Bag::Bag(Player& player, Msg::BagTag tag)
    : mPlayer(player), mTag(tag), mBag(*player.State<Msg::L2C_Bag>(static_cast<int>(tag)).Bag) {}

Bag::Slot Bag::At(int index) const {
    const auto found = std::ranges::find(Cells(), index, [](const Slot& slot) { return slot->Index; });
    return found == Cells().end() ? nullptr : *found;
}

int64_t Bag::Count(int item) const {
    int64_t count = 0;
    for (const auto& slot : Cells())
        if (slot->Item->ItemId == item) count += slot->Count;
    return count;
}

int Bag::Add(const std::shared_ptr<Msg::Item>& item, int count) {
    const int stack = Stack(item->ItemId);
    for (const auto& slot : Cells()) {
        if (slot->Item->ItemId != item->ItemId || slot->Count >= stack || count == 0) continue;
        const int more = std::min(stack - slot->Count, count);
        slot->Count += more;
        count -= more;
        TellChanged(slot);
    }
    for (int index = 0; count > 0 && !IsFull(); ++index) {
        if (At(index)) continue;
        auto slot = std::make_shared<Msg::Slot>();
        slot->Index = index;
        slot->Count = std::min(stack, count);
        slot->Item = item;
        count -= slot->Count;
        mBag.Info.push_back(slot);
        TellChanged(slot);
    }
    return count;
}

void Bag::Remove(int index, int count) {
    const auto slot = At(index);
    if (!slot) return;
    slot->Count -= std::min(count, slot->Count);
    if (slot->Count > 0) return TellChanged(slot);
    std::erase(mBag.Info, slot);
    auto empty = std::make_shared<Msg::Slot>();
    empty->Index = index;
    TellChanged(empty);
}

int64_t Bag::RemoveItem(int item, int64_t count) {
    const auto cells = Cells();
    for (const auto& slot : cells) {
        if (slot->Item->ItemId != item || count == 0) continue;
        const int less = static_cast<int>(std::min<int64_t>(slot->Count, count));
        Remove(slot->Index, less);
        count -= less;
    }
    return count;
}

void Bag::TellChanged(const Slot& slot) {
    auto& news = mPlayer.News<C2L_RspBagUpdateCommand>(static_cast<int>(mTag));
    news.BagTag = mTag;
    // Keeps the changes in the order in which they happened: clients hold their items in that order.
    if (!slot->Item) std::erase_if(news.Info, [&](const Slot& one) { return one->Index == slot->Index; });
    if (!std::ranges::count(news.Info, slot)) news.Info.push_back(slot);
    Happen(Moment::BagsChange, mPlayer);
}

void Bag::Sort() {
    auto& cells = mBag.Info;
    std::ranges::stable_sort(cells, {}, [](const Slot& slot) {
        const auto* row = ItemBaseManager::instance().Find(slot->Item->ItemId);
        return std::tuple(row ? row->mainType : 0, slot->Item->ItemId);
    });
    Slot last;  // the last slot that was kept: the next ones of the same item are added to it
    std::erase_if(cells, [&last](const Slot& slot) {
        const bool isSame = last && last->Item->ItemId == slot->Item->ItemId;
        const int joined = isSame ? std::clamp(Stack(slot->Item->ItemId) - last->Count, 0, slot->Count) : 0;
        if (joined) last->Count += joined;
        slot->Count -= joined;
        if (slot->Count > 0) last = slot;
        return slot->Count == 0;
    });
    for (size_t index = 0; index < cells.size(); ++index) cells[index]->Index = static_cast<int>(index);
    mPlayer.SendMessage<C2L_RspBagCommand>(mPlayer.State<Msg::L2C_Bag>(static_cast<int>(mTag)));
}

void Bag::Resize(int cells) {
    mBag.CurSize = cells;
    mPlayer.Send<L2C_BagSizeUpdate>([&](auto& update) {
        update.BagTag = mTag;
        update.CurSize = mBag.CurSize;
    });
}

}  // namespace practice
