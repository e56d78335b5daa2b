#include "practice/Pieces.h"

#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Companions.h"
#include "practice/Lists.h"
#include "practice/Results.h"
#include "protocol/Retinue.h"
#include "protocol/TransferCommands.h"
#include "protocol/Units.h"
#include "rules/EquipRow.h"
#include "rules/OrnamentGrowth.h"
#include "rules/Rules.h"
#include "rules/UnitAttributeHelper.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Equipment.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Tasks.h"
#include "tables/catalogue/Texts.h"

namespace practice {

namespace {

using Msg::BagTag;
using VurHotfixRunTime::UnitAttributeHelper;

constexpr int kWeapon = 1;

using Type = Msg::EAttributeType;

// Returns an attribute, including the two that UnitAttributeHelper doesn't know.
uint32_t Get(const Msg::UnitAttr& unit, Type type) {
    return type == Type::Penetration  ? unit.Penetration
           : type == Type::CritDamage ? unit.CritDamage
                                      : UnitAttributeHelper::GetAttrib(unit, type);
}
void Set(Msg::UnitAttr& unit, Type type, uint32_t value) {
    if (type == Type::Penetration)
        unit.Penetration = value;
    else if (type == Type::CritDamage)
        unit.CritDamage = value;
    else
        UnitAttributeHelper::SetAttrib(unit, type, value);
}

// Says whether an attribute is itself in hundredths of a percent: then a rate is added to it as it stands.
bool IsShare(Type type) {
    return type == Type::Crit || type == Type::CiritResist || type == Type::CritDamage || type == Type::PressureRes ||
           (type >= Type::StunResist && type <= Type::TrapResist);
}

// Returns by how much a rate changes an attribute: dodging by whole percents, most others by a share of their value, at
// least 1.
int64_t RateOf(Type type, int64_t whole, int64_t hundredths) {
    if (IsShare(type)) return hundredths;
    const int64_t part = (type == Type::Dodge ? 100 : whole) * hundredths / 10'000;
    return part || !whole || !hundredths ? part : hundredths > 0 ? 1 : -1;
}

// Adds a gem's attributes: those of its kind, and those rolled for this one gem.
void AddGem(Msg::UnitAttr& sum, const Msg::GemInfo& socket) {
    const Msg::UnitAttr none;
    if (const auto* gem = GemBaseManager::instance().Find(socket.GemId))
        for (const auto& line : gem->gemAttribute.Attri) AddLine(sum, none, line.ID, line.Num, false);
    for (const auto& line : socket.Attrs) AddLine(sum, none, line->AttrId, line->AttrVal, false);
}

// Returns the suit that a piece belongs to. If there are several, returns the one for this role, or else the first.
const SuitEquipBase* SuitOf(const Msg::Item& piece, int role) {
    const auto* row = EquipBaseNewManager::instance().Find(piece.ItemId, piece.EquipData->Quality);
    const SuitEquipBase* suit = nullptr;
    for (const int id : row ? row->suitIDs.ID : std::vector<int32_t>())
        if (const auto* one = SuitEquipBaseManager::instance().Find(id); one && (!suit || one->unitID == role))
            suit = one;
    return suit;
}

// Counts how many of a suit's pieces are worn, as the suit's tips do.
int64_t PiecesOf(const SuitEquipBase& suit, const std::vector<Bag::Slot>& worn) {
    return std::ranges::count_if(
        worn, [&](const auto& slot) { return slot->Item && std::ranges::count(suit.EquipID.ID, slot->Item->ItemId); });
}

// Adds the attributes of each step of a suit for which enough pieces are worn.
void AddSuit(Msg::UnitAttr& sum, const Msg::UnitAttr& own, const SuitEquipBase& suit,
             const std::vector<Bag::Slot>& worn) {
    const int64_t count = PiecesOf(suit, worn);
    for (size_t step = 0; step < std::min(suit.SuitNum.Num.size(), suit.SuitAttr.AttrID.size()); ++step) {
        const auto* gives = SuitAttributeBaseManager::instance().Find(suit.SuitAttr.AttrID[step]);
        if (!gives || count < suit.SuitNum.Num[step]) continue;
        for (const auto& line : gives->baseAttribute.data) {
            const bool isAttack = line.Id == static_cast<int>(Type::MaxAttack);  // MaxAttack: here the whole attack
            AddLine(sum, own, isAttack ? static_cast<int>(Type::MinAttack) : line.Id, line.Num, true);
        }
    }
}

void Grow(std::vector<std::shared_ptr<Msg::EquipAttr>>& lines, int levels) {
    for (const auto& line : lines) {
        const int step = line->NextValue - line->Value;
        line->Value += step * levels;
        line->NextValue += step * levels;
    }
}

bool IsForClass(int item, int role) {
    const auto& classes = Need(ItemBaseManager::instance().Find(item)).jobLimit.data;
    return classes.empty() || std::ranges::count(classes, 0) || std::ranges::count(classes, role);
}

}  // namespace

void AddLine(Msg::UnitAttr& sum, const Msg::UnitAttr& own, int id, int64_t value, bool isRate) {
    const auto type = static_cast<Type>(id);
    if (isRate && type == Type::MinAttack)  // MinAttack stands for the whole attack
        AddLine(sum, own, static_cast<int>(Type::MaxAttack), value, true);
    if (isRate) value = RateOf(type, Get(own, type), value);
    Set(sum, type, static_cast<uint32_t>(std::max<int64_t>(Get(sum, type) + value, 0)));
}

Piece::Piece(Player& player, BagTag tag, int index, int64_t follower) : mPlayer(player), mTag(tag) {
    if (follower) {
        mFollower = Find(player.State<Msg::L2C_RetinueListInfo>().RetinueList, &Msg::RetinueData::RId, follower);
        mSlot = Find(Need(mFollower).Slot, &Msg::Slot::Index, index);
    } else {
        mSlot = Bag(player, std::clamp(tag, BagTag::Box, BagTag::Equipbar)).At(index);
    }
    Need(Need(mSlot).Item->EquipData);
}

void Piece::TellChanged() const {
    Data().FightVal = Worth(Item());
    if (mFollower) return FollowerWears(mPlayer, *mFollower, mSlot);
    Bag(mPlayer, mTag).TellChanged(mSlot);
    if (mTag == BagTag::Equipbar) RefreshAttributes(mPlayer);
}

void SetLevel(Msg::Item& item, int level) {
    Msg::EquipData& data = *item.EquipData;
    const int before = std::exchange(data.Slv, level);
    Grow(data.BaseAttr, level - before);
    if (item.OrnamentData) {
        Grow(item.OrnamentData->OAttr, level - before);
        Grow(item.OrnamentData->NAttr, level - before);
    }
    const auto* row = EquipBaseNewManager::instance().Find(item.ItemId, data.Quality);
    const int step = row && data.Quality >= 1 ? row->strengthenlv : 0;
    if (step > 0) {
        for (int gained = before / step; gained < level / step; ++gained) AddExtraLine(data);
        for (int gained = level / step; gained < before / step && !data.ExtraAttr.empty(); ++gained)
            data.ExtraAttr.pop_back();
    }
    data.FightVal = Worth(item);
}

void AddExtraLine(Msg::EquipData& equipment) {
    // There are as many kinds as a piece can have lines: four at first, and four more on the way to its highest level.
    std::vector<Type> types{Type::MaxHp,     Type::MinAttack, Type::Defense, Type::Crit,
                            Type::Precision, Type::Dodge,     Type::Agility, Type::CiritResist};
    std::erase_if(types, [&](Type type) {
        return Find(equipment.ExtraAttr, &Msg::EquipAttr::Id, static_cast<int>(type)) != nullptr;
    });
    if (types.empty()) return;
    Msg::EquipAttr& line = Add(equipment.ExtraAttr);
    line.Id = static_cast<int>(types[Random(0, static_cast<int>(types.size()) - 1)]);
    line.Value = line.NextValue = 100 * Random(1, equipment.Quality + 1);
    line.Tag = 1;
}

// Rates a piece by the attributes that FightValue counts, and by precision and dodging.
int Worth(const Msg::Item& item) {
    constexpr int kPoint = 5;  // what each point of precision or dodging is worth
    Msg::UnitAttr sum;
    const Msg::UnitAttr none;
    for (const auto& line : item.EquipData->BaseAttr) AddLine(sum, none, line->Id, line->Value, line->Tag);
    for (const auto& socket : item.EquipData->GemInfo) AddGem(sum, *socket);
    const int value = FightValue(sum) + kPoint * static_cast<int>(sum.Precision + sum.Dodge);
    return value * (100 + 5 * static_cast<int>(item.EquipData->ExtraAttr.size())) / 100;
}

void AddWorn(Msg::UnitAttr& sum, const Msg::UnitAttr& own, const std::vector<Bag::Slot>& worn, int role) {
    std::set<const SuitEquipBase*> suits;
    for (const auto& slot : worn) {
        if (!slot->Item || !slot->Item->EquipData) continue;
        const Msg::EquipData& data = *slot->Item->EquipData;
        for (const auto* lines : {&data.BaseAttr, &data.ExtraAttr})
            for (const auto& line : *lines) AddLine(sum, own, line->Id, line->Value, line->Tag);
        if (slot->Item->OrnamentData)
            for (const auto& line : slot->Item->OrnamentData->OAttr)
                AddLine(sum, own, line->Id, line->Value, line->Tag);
        for (const auto& socket : data.GemInfo) AddGem(sum, *socket);
        if (const SuitEquipBase* suit = SuitOf(*slot->Item, role)) suits.insert(suit);
    }
    for (const SuitEquipBase* suit : suits) AddSuit(sum, own, *suit, worn);
}

Gear GearOf(const std::vector<Bag::Slot>& worn, int role) {
    Gear gear;
    for (const auto& slot : worn) {
        if (!slot->Item || !slot->Item->EquipData) continue;
        const Msg::EquipData& data = *slot->Item->EquipData;
        if (const auto* dark = DarkGoldenEquipBaseManager::instance().Find(slot->Item->ItemId, data.Quality))
            gear.specials[dark->part] = static_cast<int>(VurHotfixRunTime::SpecialRate(*dark, data.Slv));
        const SuitEquipBase* suit = SuitOf(*slot->Item, role);
        if (suit && PiecesOf(*suit, worn) == std::ssize(suit->EquipID.ID)) gear.hasBell = true;
    }
    return gear;
}

Fit FitOf(const Msg::Item& item) {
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

namespace {

// Passes the worn piece's level on to the new one, and gives its gems to the player.
void Inherit(Player& player, Msg::Item& worn, Msg::Item& item) {
    const int before = worn.EquipData->Slv, level = VurHotfixRunTime::Rules::InheritedLevel(before);
    const auto* row = OrnamentsBaseManager::instance().Find(worn.ItemId, worn.EquipData->Quality);
    if (row && worn.OrnamentData && item.OrnamentData)
        item.OrnamentData->Exp =
            VurHotfixRunTime::InheritedExperience(*row, {before, std::exchange(worn.OrnamentData->Exp, 0)}, level);
    for (const auto& socket : worn.EquipData->GemInfo) {
        if (socket->GemId) Give(player, {{std::exchange(socket->GemId, 0), 1}});
        socket->Attrs.clear();
    }
    SetLevel(item, level);
    SetLevel(worn, 0);
}

}  // namespace

void PutOn(Player& player, int index, int level, bool isFollower, bool isInherit, Bag::Slot& worn) {
    Bag box(player, BagTag::Box);
    const auto item = Need(box.At(index)).Item;
    const Fit fit = FitOf(*item);
    const int allowed = player.State<Msg::L2C_TransferInfo>().EquipLimitLv;  // the highest level of former lives
    if (!fit.part || fit.level > std::max(level, allowed)) Refuse();
    if (isFollower && fit.part == kWeapon) Refuse();
    if (!isFollower && !IsForClass(item->ItemId, static_cast<int>(player.Character().UnitId)))
        Refuse(ErrorCode::JobLimitErr);
    box.Remove(index, 1);
    if (worn && worn->Item) {
        if (isInherit && item->EquipData->Slv == 0) Inherit(player, *worn->Item, *item);
        if (box.Add(worn->Item, 1) > 0) Refuse(ErrorCode::PackIsFull);
    }
    item->EquipData->IsOld = true;
    worn = std::make_shared<Msg::Slot>();
    worn->Index = fit.part;
    worn->Count = 1;
    worn->Item = item;
}

Goods SomePiece(Player& player, int level, int luck, int oneOf) {
    constexpr int kGood = 3, kMostOfOrnaments = 4;
    const int role = static_cast<int>(player.Character().UnitId);
    int tier = 0, sum = 0;
    for (const auto& row : EquipBaseNewManager::instance().Rows())
        if (row.levelLimit <= level) tier = std::max(tier, row.levelLimit);
    std::vector<std::pair<int, const EquipBaseNew*>> pieces;
    for (const auto& row : EquipBaseNewManager::instance().Rows()) {
        if (row.levelLimit != tier || !IsForClass(row.id, role)) continue;
        pieces.emplace_back(sum += row.probability * (row.quality >= kGood ? luck : 1), &row);
    }
    if (sum == 0) return {};
    const int chance = Random(1, sum);
    const EquipBaseNew& piece =
        *std::ranges::lower_bound(pieces, chance, {}, [](const auto& one) { return one.first; })->second;
    std::vector<int> ornaments;
    for (const auto& row : OrnamentsBaseManager::instance().Rows())
        if (row.levelLimit == tier && row.quality == std::clamp(piece.quality, 1, kMostOfOrnaments))
            ornaments.push_back(row.id);
    if (ornaments.empty() || Random(1, oneOf) > 1) return {piece.id, 1, piece.quality};
    return {ornaments[static_cast<size_t>(Random(0, static_cast<int>(ornaments.size()) - 1))], 1,
            std::clamp(piece.quality, 1, kMostOfOrnaments)};
}

int Setting(int messyRow) { return std::atoi(Need(MessyBaseManager::instance().Find(messyRow)).content.c_str()); }

bool IsOpenNow(int module) {
    const auto& hours = Need(ModuleBaseManager::instance().Find(module)).refresh.Times;
    return std::ranges::count(hours, static_cast<int>(Now() / kHour % 24)) > 0;
}

int64_t NextRefresh(int module) {
    const int64_t now = Now(), today = now / kDay * kDay;
    int64_t next = NextMidnight();
    for (const int hour : Need(ModuleBaseManager::instance().Find(module)).refresh.Times)
        if (today + hour * kHour > now) next = std::min(next, today + hour * kHour);
    return next;
}

}  // namespace practice
