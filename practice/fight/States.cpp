#include "practice/fight/States.h"

#include "practice/Clock.h"
#include "protocol/Fight.h"
#include "rules/UnitAttributeHelper.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Skills.h"
#include "tables/catalogue/Units.h"

namespace practice {

namespace {

using VurHotfixRunTime::UnitAttributeHelper;
using Attribute = Msg::EAttributeType;
using Change = Msg::BuffReport::Types::EAlterType;

constexpr int kAll = 10'000;   // rates are in hundredths of a percent
constexpr int kWholeRun = 99;  // rounds; a state with so many rounds lasts for the whole run

// Rows of BuffBase: the first of four virtues (kOfEach), the first of four breakdowns, and death's door.
constexpr int kVirtues = 3001, kCrashes = 3005, kOfEach = 4, kDeathsDoor = 3009;
constexpr int kTea = 4004;  // row of BuffBase: lessens frights

// The attribute that a state strengthens or weakens: only the state's text names it, not the table.
struct Alteration {
    int buff;
    Attribute attribute;
    size_t figure = 0;
};
constexpr Alteration kAltered[]{
    {2001, Attribute::MinAttack},  {2002, Attribute::Defense},   {2003, Attribute::Agility},
    {2004, Attribute::Dodge},      {2005, Attribute::Crit},      {2006, Attribute::MinAttack},
    {2007, Attribute::Defense},    {2008, Attribute::Agility},   {2009, Attribute::Precision},
    {4001, Attribute::MinAttack},  {4002, Attribute::Defense},   {4003, Attribute::Agility},
    {4005, Attribute::Crit},       {4008, Attribute::MinAttack}, {3001, Attribute::MinAttack},
    {3001, Attribute::Defense},    {3001, Attribute::Agility},   {3001, Attribute::Dodge},
    {3001, Attribute::Crit},       {3001, Attribute::Precision}, {3002, Attribute::Crit},
    {3004, Attribute::MinAttack},  {3005, Attribute::Agility},   {3007, Attribute::MinAttack},
    {3007, Attribute::Defense, 1}, {4009, Attribute::MinAttack}, {4009, Attribute::Defense},
    {4009, Attribute::Agility},    {4009, Attribute::Dodge},     {4009, Attribute::Crit},
    {4009, Attribute::Precision},  {2027, Attribute::Defense}};

// Returns a state's family. Better trained skills lay stronger states of it: 200205 is 2002 at the skill's fifth level.
int FamilyOf(int buff) {
    constexpr int kTrained = 100'000;
    return buff < kTrained ? buff : buff / 100;
}

// The attribute that helps against each kind of state.
constexpr std::pair<StateKind, Attribute> kResistance[]{
    {StateKind::Stunned, Attribute::StunResist},     {StateKind::Bleeding, Attribute::BleedResist},
    {StateKind::Poison, Attribute::CorrosionResist}, {StateKind::Blind, Attribute::DebuffResist},
    {StateKind::Marked, Attribute::DebuffResist},    {StateKind::Weak, Attribute::DebuffResist},
    {StateKind::Weakened, Attribute::DebuffResist}};

StateKind KindOf(const Msg::BufferData& state) { return static_cast<StateKind>(state.ResultType); }

int Figure(int buff, size_t place) {
    const auto* row = BuffBaseManager::instance().Find(buff);
    return row && place < row->Numerical.numerical.size() ? row->Numerical.numerical[place] : 0;
}

// Returns how many rounds a state lasts. A single figure in its row means the rounds for some kinds, and the strength
// for all others.
int Rounds(const BuffBase& row) {
    constexpr StateKind kOnlyRounds[]{StateKind::Stunned, StateKind::Guarding, StateKind::Counter, StateKind::Enraged,
                                      StateKind::Frozen};
    const auto& figures = row.Numerical.numerical;
    const auto kind = static_cast<StateKind>(row.Type);
    if (kind == StateKind::Virtue || kind == StateKind::Crash) return kWholeRun;
    if (figures.size() > 1) return figures[1];
    const bool isCounted = std::ranges::find(kOnlyRounds, kind) != std::end(kOnlyRounds);
    return isCounted && !figures.empty() ? figures[0] : kWholeRun;
}

StateReport MakeReport(const Msg::BattleUnitData& unit, const Msg::BufferData& state, Change change) {
    auto report = std::make_shared<Msg::BuffReport>();
    report->TargetUUID = unit.Uuid;
    report->Type = change;
    report->BuffID = static_cast<uint32_t>(state.BufferId);
    report->BuffUUID = state.BufferUUID;
    report->Times = state.Count;
    report->ResultType = state.ResultType;
    report->Data = state.Datas;
    return report;
}

// Returns a share of a unit's full health. A monster's health counts at most as high as its table row has it: bosses
// that many players share have far more.
int OfHealth(const Msg::BattleUnitData& unit, int rate) {
    const auto* kind = unit.OwnerId ? nullptr
                                    : MonsterAttributeBaseManager::instance().Find(static_cast<int>(unit.UnitId),
                                                                                   static_cast<int>(unit.Level));
    const int64_t most = unit.UnitAttr->MaxHp, whole = kind ? std::min<int64_t>(most, kind->Hp) : most;
    return std::max(static_cast<int>(whole * rate / kAll), 1);
}

// The change that a state makes at once, or every round. Many states make none: amount 0.
struct Effect {
    Attribute type = Attribute::Hp;
    int amount = 0;
};
Effect EffectOf(const Msg::BattleUnitData& unit, StateKind kind, int figure) {
    switch (kind) {
        case StateKind::Heal:
        case StateKind::Recovery: return {Attribute::Hp, OfHealth(unit, figure)};
        case StateKind::Bleeding:
        case StateKind::Poison:
        case StateKind::Parasite:
        case StateKind::Burning: return {Attribute::Hp, -OfHealth(unit, figure)};
        case StateKind::Hungry:  // leaves at least one point of health
            return {Attribute::Hp,
                    -std::min(OfHealth(unit, figure), std::max(static_cast<int>(unit.UnitAttr->Hp), 1) - 1)};
        case StateKind::Calm:
        case StateKind::Relief: return {Attribute::Pressure, -figure};
        case StateKind::Panic: return {Attribute::Pressure, figure};
        case StateKind::Meal: return {Attribute::Satiation, figure};
        default: return {};
    }
}
std::shared_ptr<Msg::AlterValue> Act(Msg::BattleUnitData& unit, StateKind kind, int figure) {
    const Effect effect = EffectOf(unit, kind, figure);
    return effect.amount ? Alter(unit, effect.type, effect.amount) : nullptr;
}

// Says whether the reason for a state is gone: then the state ends.
bool IsGone(const Msg::BattleUnitData& unit, StateKind kind) {
    const Msg::UnitAttr& now = *unit.UnitAttr;
    switch (kind) {
        case StateKind::DeathsDoor: return now.Hp * 10 > now.MaxHp;
        case StateKind::Virtue:
        case StateKind::Crash: return now.Pressure * 2 < now.MaxPressure;
        case StateKind::Hungry: return now.Satiation * 10 > now.MaxSatiation * 3;
        default: return false;
    }
}

bool IsByChance(uint32_t rate) { return Random(1, kAll) <= static_cast<int>(rate); }

}  // namespace

std::shared_ptr<Msg::AlterValue> Alter(Msg::BattleUnitData& unit, Attribute type, int amount) {
    constexpr std::pair<Attribute, Attribute> kMost[]{{Attribute::Hp, Attribute::MaxHp},
                                                      {Attribute::Pressure, Attribute::MaxPressure},
                                                      {Attribute::Satiation, Attribute::MaxSatiation}};
    const auto* most = std::ranges::find(kMost, type, &std::pair<Attribute, Attribute>::first);
    auto& attributes = *unit.UnitAttr;
    const int before = static_cast<int>(UnitAttributeHelper::GetAttrib(attributes, type));
    const int limit = static_cast<int>(UnitAttributeHelper::GetAttrib(attributes, most->second));
    const int now = std::clamp(before + amount, 0, std::max(limit, before));
    UnitAttributeHelper::SetAttrib(attributes, type, static_cast<uint32_t>(now));
    auto change = std::make_shared<Msg::AttriData>();
    change->AttriType = type;
    change->Value = now;
    change->Type = amount > 0 ? Msg::EAttriDataType::Increase : Msg::EAttriDataType::Reduce;
    change->Dvalue = std::abs(amount);
    auto value = std::make_shared<Msg::AlterValue>();
    value->AttriDatas.push_back(change);
    return value;
}

StateReport AddState(Msg::BattleUnitData& unit, int buff) {
    const auto* row = BuffBaseManager::instance().Find(buff);
    if (!row) return nullptr;
    static int64_t next = 1;
    Msg::BufferData state;
    state.BufferId = buff;
    state.BufferUUID = next++;
    state.ResultType = row->Type;
    const StateKind kind = KindOf(state);
    if (kind == StateKind::Heal || kind == StateKind::Relief || kind == StateKind::Meal || kind == StateKind::Cleanse) {
        auto report = MakeReport(unit, state, Change::Effect);
        report->Value = Act(unit, kind, Figure(buff, 0));
        if (kind == StateKind::Cleanse)  // the row's figures name the kinds of state that end
            for (const int wound : row->Numerical.numerical)
                for (const auto& ended : EndState(unit, static_cast<StateKind>(wound)))
                    report->EffectReport.push_back(ended);
        return report;
    }
    const auto known =
        std::ranges::find(unit.Buffer, FamilyOf(buff), [](const auto& one) { return FamilyOf(one->BufferId); });
    StateReport weaker;
    if (known != unit.Buffer.end()) {
        (*known)->Count = Rounds(*row);
        if (Figure((*known)->BufferId, 0) >= Figure(buff, 0)) return MakeReport(unit, **known, Change::Enhance);
        weaker = MakeReport(unit, **known, Change::Remove);
        unit.Buffer.erase(known);
    }
    state.Count = Rounds(*row);
    // Notes the effect: the state's text shows it.
    if (const Effect effect = EffectOf(unit, kind, Figure(buff, 0)); effect.amount) {
        state.Datas.push_back(std::make_shared<Msg::AttriData>());
        state.Datas.front()->AttriType = effect.type;
        state.Datas.front()->Value = std::abs(effect.amount);
    }
    unit.Buffer.push_back(std::make_shared<Msg::BufferData>(state));
    auto report = MakeReport(unit, state, Change::Add);
    if (weaker) report->EffectReport.push_back(weaker);
    return report;
}

StateReports EndState(Msg::BattleUnitData& unit, StateKind kind) {
    StateReports reports;
    std::erase_if(unit.Buffer, [&](const auto& state) {
        if (KindOf(*state) != kind) return false;
        reports.push_back(MakeReport(unit, *state, Change::Remove));
        return true;
    });
    return reports;
}

StateReports Recover(Msg::BattleUnitData& unit) {
    StateReports reports;
    for (const StateKind kind : {StateKind::DeathsDoor, StateKind::Hungry})
        if (IsGone(unit, kind)) std::ranges::copy(EndState(unit, kind), std::back_inserter(reports));
    return reports;
}

// Returns how much of a fright the unit feels, after its resistance.
static int Felt(const Msg::BattleUnitData& unit, int amount) {
    const bool isCalm = std::ranges::count(unit.Buffer, kTea, [](const auto& state) { return state->BufferId; }) > 0;
    const int resistance = static_cast<int>(unit.UnitAttr->PressureRes) + (isCalm ? Figure(kTea, 0) : 0);
    return std::max(amount * (kAll - std::min(resistance, kAll)) / kAll, 1);
}

// Lets a unit with full pressure break down, or, one time in four, gain a virtue.
static void TryMind(Msg::BattleUnitData& unit, StateReports& reports) {
    const Msg::UnitAttr& now = *unit.UnitAttr;
    const bool hasBroken = HasState(unit, StateKind::Virtue) || HasState(unit, StateKind::Crash);
    if (now.MaxPressure && now.Hp && now.Pressure >= now.MaxPressure && !hasBroken)
        reports.push_back(AddState(unit, (Random(1, 4) == 1 ? kVirtues : kCrashes) + Random(0, kOfEach - 1)));
}

StateReports Suffer(Msg::BattleUnitData& unit) {
    StateReports reports;
    for (const auto& state : std::vector(unit.Buffer)) {  // a copy: a wound may add the state of death's door
        if (unit.UnitAttr->Hp == 0) break;
        const int figure = Figure(state->BufferId, 0);
        const bool isFright = KindOf(*state) == StateKind::Panic;
        const auto value = Act(unit, KindOf(*state), isFright ? Felt(unit, figure) : figure);
        if (!value) continue;
        const auto report = reports.emplace_back(MakeReport(unit, *state, Change::Effect));
        report->Value = value;
        if (unit.UnitAttr->Hp == 0 && TryToSurvive(unit, reports)) {
            unit.UnitAttr->Hp = 1;
            value->AttriDatas.front()->Value = 1;
        }
        report->IsDead = unit.UnitAttr->Hp == 0;
    }
    if (HasState(unit, StateKind::Panic)) TryMind(unit, reports);
    return reports;
}

StateReports CountRound(Msg::BattleUnitData& unit, bool isLast, const std::set<int64_t>& young) {
    StateReports reports;
    std::erase_if(unit.Buffer, [&](const auto& state) {
        const bool isGone = IsGone(unit, KindOf(*state));
        if (state->Count >= kWholeRun && !isGone) return false;
        if (young.contains(state->BufferUUID) && !isGone && !isLast) return false;
        const bool isOver = --state->Count <= 0 || isGone || isLast;
        reports.push_back(MakeReport(unit, *state, isOver ? Change::Remove : Change::Weaken));
        return isOver;
    });
    return reports;
}

bool HasEffect(int item) {
    const auto* row = ItemBaseManager::instance().Find(item);
    return row && !row->buffid.data.empty();
}

StateReports UseItem(Msg::BattleUnitData& unit, int item) {
    StateReports reports;
    if (!HasEffect(item)) return reports;
    for (const auto& group : ItemBaseManager::instance().Find(item)->buffid.data)
        for (const int buff : group.ID)
            if (const auto report = AddState(unit, buff)) reports.push_back(report);
    std::ranges::copy(Recover(unit), std::back_inserter(reports));
    return reports;
}

int Strength(int buff) { return Figure(buff, 0); }
int Strongest(const Msg::BattleUnitData& unit, StateKind kind) {
    int most = 0;
    for (const auto& state : unit.Buffer)
        if (KindOf(*state) == kind) most = std::max(most, Strength(state->BufferId));
    return most;
}

bool HasState(const Msg::BattleUnitData& unit, StateKind kind) {
    return std::ranges::any_of(unit.Buffer, [kind](const auto& state) { return KindOf(*state) == kind; });
}

// Returns a share of a value: at least 1, or -1 for a negative rate, unless one of the two is 0.
static int ShareOf(int whole, int rate) {
    const int part = whole * rate / kAll;
    return part || !whole || !rate ? part : rate > 0 ? 1 : -1;
}

// Returns an attribute as states alter it: crit and dodge by percentage points, all others by a share of their value.
int WithStates(const Msg::BattleUnitData& unit, Attribute type, int value) {
    const int chance = type == Attribute::Crit ? kAll : type == Attribute::Dodge ? 100 : 0;
    for (const auto& state : unit.Buffer)
        for (const Alteration& one : kAltered)
            if (one.buff == FamilyOf(state->BufferId) && one.attribute == type)
                value += ShareOf(chance ? chance : value, Figure(state->BufferId, one.figure));
    return value;
}

StateReport ApplyEffect(Msg::BattleUnitData& unit, StateKind kind, Attribute type, int amount) {
    auto report = std::make_shared<Msg::BuffReport>();
    report->TargetUUID = unit.Uuid;
    report->Type = Change::Effect;
    report->ResultType = static_cast<int>(kind);
    report->Value = Alter(unit, type, amount);
    return report;
}

StateReport InflictState(Msg::BattleUnitData& unit, int buff) {
    const auto* row = BuffBaseManager::instance().Find(buff);
    const auto* help =
        row ? std::ranges::find(kResistance, static_cast<StateKind>(row->Type), &std::pair<StateKind, Attribute>::first)
            : std::end(kResistance);
    if (help == std::end(kResistance) || !IsByChance(UnitAttributeHelper::GetAttrib(*unit.UnitAttr, help->second)))
        return AddState(unit, buff);
    Msg::BufferData missed;
    missed.BufferId = buff;
    missed.ResultType = row->Type;
    return MakeReport(unit, missed, Change::Miss);
}

bool TryToSurvive(Msg::BattleUnitData& unit, StateReports& reports) {
    const Msg::UnitAttr& attributes = *unit.UnitAttr;
    if (!attributes.MaxPressure) return false;
    if (HasState(unit, StateKind::DeathsDoor)) {
        if (!IsByChance(attributes.DeadlyResist)) return false;
    } else {
        reports.push_back(AddState(unit, kDeathsDoor));
    }
    return true;
}

StateReports Frighten(Msg::BattleUnitData& unit, int amount) {
    const Msg::UnitAttr& attributes = *unit.UnitAttr;
    if (!attributes.MaxPressure || !attributes.Hp) return {};
    StateReports reports{ApplyEffect(unit, StateKind::Fright, Attribute::Pressure, Felt(unit, amount))};
    TryMind(unit, reports);
    return reports;
}

}  // namespace practice
