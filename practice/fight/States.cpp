#include "practice/fight/States.h"

#include "battle/fight/UnitAttributeHelper.h"
#include "protocol/Fight.h"
#include "tables/catalogue/Skills.h"

namespace practice {

namespace {

using VurHotfixRunTime::UnitAttributeHelper;
using Attribute = Msg::EAttributeType;
using Change = Msg::BuffReport::Types::EAlterType;

constexpr int kAll = 10'000;    // rates are in hundredths of a percent
constexpr int kWholeRun = 99;   // rounds

// What a strengthening or weakening state is about; its text says so, the table doesn't.
constexpr std::pair<int, Attribute> kAltered[]{
    {2001, Attribute::MinAttack}, {2002, Attribute::Defense}, {2003, Attribute::Agility},
    {2004, Attribute::Dodge},     {2005, Attribute::Crit},    {2006, Attribute::MinAttack},
    {2007, Attribute::Defense},   {2008, Attribute::Agility}, {2009, Attribute::Precision},
    {4001, Attribute::MinAttack}, {4002, Attribute::Defense}, {4003, Attribute::Agility},
    {4005, Attribute::Crit},      {4008, Attribute::MinAttack}};

StateKind KindOf(const Msg::BufferData& state) { return static_cast<StateKind>(state.ResultType); }

int Figure(int buff, size_t place) {
    const auto* row = BuffBaseManager::instance().Find(buff);
    return row && place < row->Numerical.numerical.size() ? row->Numerical.numerical[place] : 0;
}

// Some tell only how long they last, some only how strong they are.
int Rounds(const BuffBase& row) {
    constexpr StateKind kOnlyRounds[]{StateKind::Stunned, StateKind::Guarding, StateKind::Counter, StateKind::Frozen};
    const auto& figures = row.Numerical.numerical;
    if (figures.size() > 1) return figures[1];
    const bool isCounted = std::ranges::find(kOnlyRounds, static_cast<StateKind>(row.Type)) != std::end(kOnlyRounds);
    return isCounted && !figures.empty() ? figures[0] : kWholeRun;
}

StateReport Tell(const Msg::BattleUnitData& unit, const Msg::BufferData& state, Change change) {
    auto report = std::make_shared<Msg::BuffReport>();
    report->TargetUUID = unit.Uuid;
    report->Type = change;
    report->BuffID = static_cast<uint32_t>(state.BufferId);
    report->BuffUUID = state.BufferUUID;
    report->Times = state.Count;
    report->ResultType = state.ResultType;
    return report;
}

int OfHealth(const Msg::BattleUnitData& unit, int rate) {
    return std::max(static_cast<int>(unit.UnitAttr->MaxHp) * rate / kAll, 1);
}

// What a state does at once, or every round; nothing for those that only lie there.
std::shared_ptr<Msg::AlterValue> Act(Msg::BattleUnitData& unit, StateKind kind, int figure) {
    switch (kind) {
        case StateKind::Heal:
        case StateKind::Recovery: return Alter(unit, Attribute::Hp, OfHealth(unit, figure));
        case StateKind::Bleeding:
        case StateKind::Poison:
        case StateKind::Parasite:
        case StateKind::Burning: return Alter(unit, Attribute::Hp, -OfHealth(unit, figure));
        case StateKind::Calm:
        case StateKind::Relief: return Alter(unit, Attribute::Pressure, -figure);
        case StateKind::Panic: return Alter(unit, Attribute::Pressure, figure);
        case StateKind::Meal: return Alter(unit, Attribute::Satiation, figure);
        default: return nullptr;
    }
}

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
    change->Type = amount < 0 ? Msg::EAttriDataType::Reduce : Msg::EAttriDataType::Increase;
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
        auto report = Tell(unit, state, Change::Effect);
        report->Value = Act(unit, kind, Figure(buff, 0));
        if (kind == StateKind::Cleanse)
            for (const StateKind wound : {StateKind::Bleeding, StateKind::Poison})
                for (const auto& ended : EndState(unit, wound)) report->EffectReport.push_back(ended);
        return report;
    }
    const auto known = std::ranges::find(unit.Buffer, buff, [](const auto& one) { return one->BufferId; });
    if (known != unit.Buffer.end()) {
        (*known)->Count = Rounds(*row);
        return Tell(unit, **known, Change::Enhance);
    }
    state.Count = Rounds(*row);
    unit.Buffer.push_back(std::make_shared<Msg::BufferData>(state));
    return Tell(unit, state, Change::Add);
}

StateReports EndState(Msg::BattleUnitData& unit, StateKind kind) {
    StateReports reports;
    std::erase_if(unit.Buffer, [&](const auto& state) {
        if (KindOf(*state) != kind) return false;
        reports.push_back(Tell(unit, *state, Change::Remove));
        return true;
    });
    return reports;
}

StateReports Suffer(Msg::BattleUnitData& unit) {
    StateReports reports;
    for (const auto& state : unit.Buffer) {
        if (unit.UnitAttr->Hp == 0) break;
        const auto value = Act(unit, KindOf(*state), Figure(state->BufferId, 0));
        if (!value) continue;
        reports.push_back(Tell(unit, *state, Change::Effect));
        reports.back()->Value = value;
        reports.back()->IsDead = unit.UnitAttr->Hp == 0;
    }
    return reports;
}

StateReports Count(Msg::BattleUnitData& unit) {
    StateReports reports;
    std::erase_if(unit.Buffer, [&](const auto& state) {
        if (state->Count >= kWholeRun) return false;
        const bool isOver = --state->Count <= 0;
        reports.push_back(Tell(unit, *state, isOver ? Change::Remove : Change::Weaken));
        return isOver;
    });
    return reports;
}

bool Has(const Msg::BattleUnitData& unit, StateKind kind) {
    return std::ranges::any_of(unit.Buffer, [kind](const auto& state) { return KindOf(*state) == kind; });
}

int Altered(const Msg::BattleUnitData& unit, Attribute type, int value) {
    for (const auto& state : unit.Buffer) {
        const auto* about = std::ranges::find(kAltered, state->BufferId, &std::pair<int, Attribute>::first);
        if (about != std::end(kAltered) && about->second == type) value += value * Figure(state->BufferId, 0) / kAll;
    }
    return value;
}

}  // namespace practice
