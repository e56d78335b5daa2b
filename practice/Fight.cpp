#include "practice/Fight.h"

#include "practice/Character.h"
#include "practice/Clock.h"
#include "protocol/Fight.h"
#include "protocol/Units.h"
#include "tables/catalogue/Skills.h"
#include "tables/catalogue/Units.h"

namespace practice {

namespace {

constexpr int kAll = 10'000;                   // rates are in hundredths of a percent
constexpr int kOwnSide = 0, kOnlyOneself = 2;  // SkillBase::AimCamp and AimOwner
constexpr int kLongestFight = 30;              // rounds

bool IsAlive(const Fight::Unit& unit) { return unit->UnitAttr->Hp > 0; }
bool IsLost(const Fight::Side& side) { return std::ranges::none_of(side, IsAlive); }

std::shared_ptr<Msg::SkillData> Skill(const Fight::Unit& unit, int id) {
    const auto found = std::ranges::find(unit->Skill, id, [](const auto& skill) { return skill->SkillId; });
    return found == unit->Skill.end() ? nullptr : *found;
}

const SkillAttributeBase* Power(const Fight::Unit& unit, int skill) {
    const auto known = Skill(unit, skill);
    return known ? SkillAttributeBaseManager::instance().Find(skill, std::max(known->Level, 1)) : nullptr;
}

std::shared_ptr<Msg::AlterValue> HealthChange(Msg::BattleUnitData& unit, int amount) {
    auto& attributes = *unit.UnitAttr;
    const int before = static_cast<int>(attributes.Hp);
    attributes.Hp = static_cast<uint32_t>(std::clamp(before + amount, 0, static_cast<int>(attributes.MaxHp)));
    auto change = std::make_shared<Msg::AttriData>();
    change->AttriType = Msg::EAttributeType::Hp;
    change->Value = static_cast<int>(attributes.Hp);
    change->Type = amount < 0 ? Msg::EAttriDataType::Reduce : Msg::EAttriDataType::Increase;
    change->Dvalue = std::abs(amount);
    auto value = std::make_shared<Msg::AlterValue>();
    value->AttriDatas.push_back(change);
    return value;
}

}  // namespace

Fight::State Fight::GetState() const {
    if (IsLost(mDefenders)) return State::Won;
    return IsLost(mAttackers) || mRound >= kLongestFight ? State::Lost : State::Open;
}

bool Fight::IsOurs(const Unit& unit) const { return std::ranges::find(mAttackers, unit) != mAttackers.end(); }

// Places count the living, from 1.
Fight::Side Fight::Reachable(const Unit& unit, int skill) const {
    const auto* row = SkillBaseManager::instance().Find(skill);
    if (!row) return {};
    if (row->AimOwner == kOnlyOneself) return {unit};
    Side living, reachable;
    std::ranges::copy_if((row->AimCamp == kOwnSide) == IsOurs(unit) ? mAttackers : mDefenders,
                         std::back_inserter(living), IsAlive);
    for (size_t place = 0; place < living.size(); ++place) {
        const auto& places = row->AimPos.Pos;
        const bool isNear = places.empty() || std::ranges::find(places, static_cast<int>(place) + 1) != places.end();
        if (isNear && (row->AimOwner || living[place] != unit || row->AimCamp != kOwnSide))
            reachable.push_back(living[place]);
    }
    return reachable;
}

bool Fight::Choose(const Msg::ChooseOperDef& choice) {
    const auto unit = std::ranges::find(mAttackers, choice.DstId, [](const Unit& one) { return one->Uuid; });
    if (unit == mAttackers.end() || !IsAlive(*unit) || !choice.SkillOper) return false;
    const int id = static_cast<int>(choice.SkillOper->SkillID);
    const auto skill = Skill(*unit, id);
    if (!skill || skill->Cd > 0 || Reachable(*unit, id).empty()) return false;
    mChoices[choice.DstId] = {id, choice.SkillOper->Targets};
    return true;
}

Fight::Choice Fight::ChooseFor(const Unit& unit) const {
    std::vector<int> ready;
    for (const auto& skill : unit->Skill)
        if (skill->Cd == 0 && !Reachable(unit, skill->SkillId).empty()) ready.push_back(skill->SkillId);
    return ready.empty() ? Choice{} : Choice{ready[Random(0, static_cast<int>(ready.size()) - 1)], {}};
}

std::shared_ptr<Msg::TargetReport> Fight::Hit(const Unit& unit, const Unit& target, int skill) const {
    using Effect = Msg::TargetReport::Types::ESkillEffectState;
    auto report = std::make_shared<Msg::TargetReport>();
    report->TargetUUID = target->Uuid;
    const auto* power = Power(unit, skill);
    const Msg::UnitAttr &own = *unit->UnitAttr, &other = *target->UnitAttr;
    const int strength = Random(static_cast<int>(own.MinAttack), static_cast<int>(own.MaxAttack));
    int amount = strength * (kAll + (power ? power->DamageRevise : 0)) / kAll;
    const bool heals = IsOurs(unit) == IsOurs(target);
    const int precision = static_cast<int>(own.Precision) + (power ? power->SkillPrecision : 90) - 90;
    if (!heals && Random(1, 100) > std::max(precision - static_cast<int>(other.Dodge), 30)) {
        report->SkillEffects = Effect::Dodgy;
        return report;
    }
    if (Random(1, kAll) <= static_cast<int>(own.Crit) - static_cast<int>(other.CiritResist)) {
        report->SkillEffects = Effect::Crit;
        amount = amount * std::max(static_cast<int>(own.CritDamage), 15'000) / kAll;
    }
    if (!heals) amount = -std::max(amount * 100 / (100 + static_cast<int>(other.Defense)), 1);
    report->Value = HealthChange(*target, amount);
    report->IsDead = !IsAlive(target);
    return report;
}

std::shared_ptr<Msg::SkillOperReport> Fight::Act(const Unit& unit) {
    Choice choice = mChoices.contains(unit->Uuid) ? mChoices[unit->Uuid] : ChooseFor(unit);
    Side reachable = Reachable(unit, choice.skill);
    if (reachable.empty()) {
        choice = ChooseFor(unit);
        reachable = Reachable(unit, choice.skill);
    }
    const auto* row = SkillBaseManager::instance().Find(choice.skill);
    if (!row || reachable.empty()) return nullptr;
    // The chosen ones first, then whoever stands nearest.
    std::ranges::stable_sort(reachable, {}, [&](const Unit& one) {
        return std::ranges::find(choice.targets, one->Uuid) == choice.targets.end();
    });
    reachable.resize(std::min<size_t>(reachable.size(), std::max(row->AimCount, 1)));
    auto report = std::make_shared<Msg::SkillOperReport>();
    report->OwnerUUID = unit->Uuid;
    report->SkillID = static_cast<uint32_t>(choice.skill);
    for (const Unit& target : reachable) report->Targets.push_back(Hit(unit, target, choice.skill));
    const auto* power = Power(unit, choice.skill);
    if (power && power->SkillCD > 0) Skill(unit, choice.skill)->Cd = power->SkillCD + 1;  // this round counts too
    return report;
}

std::shared_ptr<Msg::RoundReport> Fight::PlayRound() {
    auto report = std::make_shared<Msg::RoundReport>();
    report->Round = ++mRound;
    Side order = mAttackers;
    order.insert(order.end(), mDefenders.begin(), mDefenders.end());
    std::ranges::stable_sort(order, std::greater(), [](const Unit& unit) { return unit->UnitAttr->Agility; });
    for (const Unit& unit : order) {
        if (!IsAlive(unit) || GetState() != State::Open) continue;
        const auto skill = Act(unit);
        if (!skill) continue;
        auto action = std::make_shared<Msg::ActionReport>();
        action->OwnerUUID = unit->Uuid;
        action->OperaReport = std::make_shared<Msg::OperaReport>();
        action->OperaReport->SkillReport = skill;
        report->Actions.push_back(action);
    }
    mChoices.clear();
    for (const Unit& unit : mAttackers) {
        for (const auto& skill : unit->Skill) skill->Cd = std::max(skill->Cd - 1, 0);
        report->CdInfos.push_back(std::make_shared<Msg::CDInfo>());
        report->CdInfos.back()->OwnerUUID = unit->Uuid;
        report->CdInfos.back()->Info = unit->Skill;
    }
    for (const Unit& unit : mDefenders)
        for (const auto& skill : unit->Skill) skill->Cd = std::max(skill->Cd - 1, 0);
    report->FightEndFlag = GetState() != State::Open;
    return report;
}

Fight::Unit Monster(int kind, int level, int64_t id) {
    auto monster = std::make_shared<Msg::BattleUnitData>();
    monster->Uuid = id;
    monster->UnitId = static_cast<uint32_t>(kind);
    monster->Level = static_cast<uint32_t>(level);
    monster->UnitAttr = std::make_shared<Msg::UnitAttr>();
    if (const auto* unit = UnitBaseManager::instance().Find(kind)) monster->Name = unit->Name;
    if (const auto* row = MonsterAttributeBaseManager::instance().Find(kind, level)) {
        auto& attributes = *monster->UnitAttr;
        attributes.MaxHp = attributes.Hp = row->Hp;
        attributes.MinAttack = row->MixAttack;
        attributes.MaxAttack = row->MaxAttack;
        attributes.Dodge = row->Dodge;
        attributes.Crit = row->Crit;
        attributes.Agility = row->Speed;
        attributes.Precision = row->Precision;
        attributes.Defense = row->Def;
        attributes.CiritResist = row->CritRes;
        attributes.CritDamage = row->CritDamage;
    }
    monster->UnitAttr->Hp = monster->UnitAttr->MaxHp = std::max(monster->UnitAttr->MaxHp, 1u);
    if (const auto* skills = UnitSkillBaseManager::instance().Find(kind))
        for (const int skill : skills->skillGroup.data) {
            monster->Skill.push_back(std::make_shared<Msg::SkillData>());
            monster->Skill.back()->SkillId = skill;
            monster->Skill.back()->Level = 1;
            monster->Skill.back()->IsNotLimitCount = monster->Skill.back()->IsOpen = true;
        }
    return monster;
}

}  // namespace practice
