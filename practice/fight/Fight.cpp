#include "practice/fight/Fight.h"

#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/fight/Kinds.h"
#include "practice/fight/States.h"
#include "protocol/Fight.h"
#include "protocol/Units.h"
#include "tables/catalogue/Skills.h"
#include "tables/catalogue/Units.h"

namespace practice {

namespace {

constexpr int kAll = 10'000;                     // rates are in hundredths of a percent
constexpr int kOwnSide = 0, kOnlyOneself = 2;    // SkillBase::AimCamp and AimOwner
constexpr int kLongestFight = 30;                // rounds
constexpr int kLongestAtBoss = 10;               // rounds; a boss hardly falls, but the damage counts
constexpr int kOutburst = 27;                    // SkillBase::Type: usable only under full pressure
constexpr int kEasy = 3003, kDespairing = 3008;  // BuffBase: states that spread to friends
constexpr int kAfraid = 3005, kDistrustful = 3006;
constexpr int kHardBlow = 8, kFallenFriend = 10;  // the pressure that a hard blow and a fallen friend cause

bool IsAlive(const Fight::Unit& unit) { return unit->UnitAttr->Hp > 0; }
bool IsLost(const Fight::Side& side) { return std::ranges::none_of(side, IsAlive); }

Fight::Unit Living(const Fight::Side& side, int64_t id) {
    const auto found = std::ranges::find(side, id, [](const auto& unit) { return unit->Uuid; });
    return found != side.end() && IsAlive(*found) ? *found : nullptr;
}

std::shared_ptr<Msg::SkillData> Skill(const Fight::Unit& unit, int id) {
    const auto found = std::ranges::find(unit->Skill, id, [](const auto& skill) { return skill->SkillId; });
    return found == unit->Skill.end() ? nullptr : *found;
}

const SkillAttributeBase* Power(const Fight::Unit& unit, int skill) {
    const auto known = Skill(unit, skill);
    return known ? SkillAttributeBaseManager::instance().Find(skill, std::max(known->Level, 1)) : nullptr;
}

bool IsHeld(const Msg::BattleUnitData& unit) {
    return HasState(unit, StateKind::Stunned) || HasState(unit, StateKind::Frozen);
}

bool Bears(const Fight::Unit& unit, int state) {
    return std::ranges::count(unit->Buffer, state, [](const auto& one) { return one->BufferId; }) > 0;
}

int Speed(const Fight::Unit& unit) {
    return WithStates(*unit, Msg::EAttributeType::Agility, static_cast<int>(unit->UnitAttr->Agility));
}

int ShareOf(int amount, int rate) { return static_cast<int>(int64_t{amount} * std::min(rate, kAll) / kAll); }

bool Soothes(int state) {
    const auto* row = BuffBaseManager::instance().Find(state);
    return row && (row->Type == StateKind::Calm || row->Type == StateKind::Relief);
}

// Counts the states that the unit doesn't have yet; a unit without pressure needs no soothing ones.
int Missing(const Msg::BattleUnitData& unit, const std::vector<int>& states) {
    return static_cast<int>(std::ranges::count_if(states, [&](int state) {
        if (unit.UnitAttr->Pressure == 0 && Soothes(state)) return false;
        return std::ranges::none_of(unit.Buffer, [state](const auto& one) { return one->BufferId == state; });
    }));
}

// Adds a unit's state reports to those of the round, if there are any.
template <class Report>
void TellStates(std::vector<std::shared_ptr<Report>>& reports, const Msg::BattleUnitData& unit, StateReports states) {
    if (states.empty()) return;
    reports.push_back(std::make_shared<Report>());
    reports.back()->OwnerUUID = unit.Uuid;
    reports.back()->Buffs = std::move(states);
}

}  // namespace

Fight::Fight(Side attackers, Side defenders) : mAttackers(std::move(attackers)), mDefenders(std::move(defenders)) {
    for (const Side* side : {&mAttackers, &mDefenders})
        for (const Unit& unit : *side)
            for (const auto& skill : unit->Skill)
                if (const auto* row = Power(unit, skill->SkillId); row && !skill->IsNotLimitCount)
                    skill->BattleCount = std::min(row->BattleLimit, skill->InstanceCount);
    if (!mDefenders.empty()) mBossHealth = mDefenders.front()->UnitAttr->Hp;
}

int Fight::Damage() const { return static_cast<int>(mBossHealth - mDefenders.front()->UnitAttr->Hp); }

Fight::State Fight::GetState() const {
    if (IsLost(mDefenders)) return State::Won;
    const int longest = IsAtBoss() ? kLongestAtBoss : kLongestFight;
    return IsLost(mAttackers) || mRound - mOrderedRounds >= longest ? State::Lost : State::Open;
}

bool Fight::IsOurs(const Unit& unit) const { return std::ranges::find(mAttackers, unit) != mAttackers.end(); }

// Returns the targets that a skill can reach: the skill's row names their places, counted from 1 among the living.
Fight::Side Fight::Reachable(const Unit& unit, int skill) const {
    const auto* row = SkillBaseManager::instance().Find(skill);
    if (!row) return {};
    if (row->AimOwner == kOnlyOneself) return {unit};
    Side living, reachable;
    const Side& side = (row->AimCamp == kOwnSide) == IsOurs(unit) ? mAttackers : mDefenders;
    const bool isEverywhere = IsAtBoss() && &side == &mDefenders;
    std::ranges::copy_if(side, std::back_inserter(living), IsAlive);
    for (size_t place = 0; place < living.size(); ++place) {
        const auto& places = row->AimPos.Pos;
        const bool isNear =
            isEverywhere || places.empty() || std::ranges::find(places, static_cast<int>(place) + 1) != places.end();
        if (isNear && (row->AimOwner || living[place] != unit || row->AimCamp != kOwnSide))
            reachable.push_back(living[place]);
    }
    return reachable;
}

Fight::Unit Fight::Standing(int64_t id) const {
    const Unit ours = Living(mAttackers, id);
    return ours ? ours : Living(mDefenders, id);
}

bool Fight::Choose(const Msg::ChooseOperDef& choice) {
    const Unit unit = Standing(choice.DstId);
    if (!unit || !choice.SkillOper) return false;
    const int id = static_cast<int>(choice.SkillOper->SkillID);
    const auto skill = Skill(unit, id);
    if (!skill || !CanUse(unit, *skill)) return false;
    mChoices[choice.DstId] = {id, choice.SkillOper->Targets};
    return true;
}

bool Fight::ChooseItem(int64_t unit, int item, int64_t target) {
    const Unit giver = Standing(unit), taker = Standing(target);
    if (!giver || !taker || IsOurs(giver) != IsOurs(taker) || !HasEffect(item)) return false;
    mChoices[unit] = {0, {target}, item};
    return true;
}

// Says whether a skill is ready. Outbursts need full pressure.
bool Fight::CanUse(const Unit& unit, const Msg::SkillData& skill) const {
    const auto* row = SkillBaseManager::instance().Find(skill.SkillId);
    const bool isHeld = row && row->Type == kOutburst && unit->UnitAttr->Pressure < unit->UnitAttr->MaxPressure;
    const bool isUsedUp = !skill.IsNotLimitCount && skill.BattleCount <= 0;
    return skill.Cd == 0 && !isHeld && !isUsedUp && !Reachable(unit, skill.SkillId).empty();
}

// Rates what a skill would do to a target, in points of health. A blow counts more on a wounded enemy, and most if it
// kills. Healing counts only for health that a friend lacks. Each new state on the target counts a third of a blow.
int Fight::Worth(const Unit& unit, const Unit& target, int skill) const {
    const auto* power = Power(unit, skill);
    if (!power) return 0;
    const Msg::UnitAttr &own = *unit->UnitAttr, &other = *target->UnitAttr;
    const bool isFriend = IsOurs(unit) == IsOurs(target);
    const int blow = static_cast<int>(own.MinAttack + own.MaxAttack) / 2;
    int worth = 0;
    if (!isFriend && Promises(skill, Promise::Damage)) {
        const int amount = blow * (kAll + power->DamageRevise) / kAll;
        const int wound = amount * 100 / (100 + static_cast<int>(other.Defense)), left = static_cast<int>(other.Hp);
        const int most = std::max(static_cast<int>(other.MaxHp), 1);
        worth = wound >= left ? wound * 3 / 2 : wound + wound * (most - left) / most / 4;
    } else if (isFriend && Promises(skill, Promise::Healing))
        worth = std::min(blow * (kAll + power->TreatRevise) / kAll,
                         static_cast<int>(other.MaxHp - std::min(other.Hp, other.MaxHp)));
    return worth + blow / 3 * Missing(*target, power->Buff2Target.buffID);
}

// Chooses for a unit: a monster uses any skill that is ready, all others use the one that is worth most.
Fight::Choice Fight::ChooseFor(const Unit& unit) const {
    std::vector<int> ready;
    for (const auto& skill : unit->Skill)
        if (CanUse(unit, *skill)) ready.push_back(skill->SkillId);
    if (ready.empty()) return {};
    if (!unit->OwnerId) return {ready[Random(0, static_cast<int>(ready.size()) - 1)], {}};
    Choice best;
    for (int most = -1; const int skill : ready) {
        std::vector<std::pair<int, int64_t>> targets;
        for (const Unit& one : Reachable(unit, skill)) targets.emplace_back(-Worth(unit, one, skill), one->Uuid);
        std::ranges::stable_sort(targets, {}, &std::pair<int, int64_t>::first);
        const auto* row = SkillBaseManager::instance().Find(skill);
        targets.resize(std::min<size_t>(targets.size(), std::max(row->AimCount, 1)));
        // Counts states that the skill lays on the unit itself only once, however many targets it has.
        const auto* power = Power(unit, skill);
        const int blow = static_cast<int>(unit->UnitAttr->MinAttack + unit->UnitAttr->MaxAttack) / 2;
        int worth = power ? blow / 3 * Missing(*unit, power->Buff2Self.buffID) : 0;
        for (const auto& [less, id] : targets) worth -= less;
        if (worth <= most) continue;
        most = worth;
        best = {skill, {}};
        for (const auto& [less, id] : targets) best.targets.push_back(id);
    }
    return best;
}

int Fight::Special(const Unit& unit, Gear::Special special) const {
    const auto worn = gear.find(unit->Uuid);
    return worn == gear.end() ? 0 : worn->second.Of(special);
}

std::shared_ptr<Msg::TargetReport> Fight::Hit(const Unit& unit, const Unit& target, int skill) {
    using Effect = Msg::TargetReport::Types::ESkillEffectState;
    using Type = Msg::EAttributeType;
    auto report = std::make_shared<Msg::TargetReport>();
    report->TargetUUID = target->Uuid;
    report->SrcUUID = unit->Uuid;
    const auto* power = Power(unit, skill);
    const Msg::UnitAttr &own = *unit->UnitAttr, &other = *target->UnitAttr;
    const int strength =
        WithStates(*unit, Type::MinAttack, Random(static_cast<int>(own.MinAttack), static_cast<int>(own.MaxAttack)));
    if (IsOurs(unit) == IsOurs(target)) {
        const bool isRefused = unit != target && Bears(target, kDistrustful);
        if (power && Promises(skill, Promise::Healing) && !isRefused)
            report->Value = Alter(*target, Type::Hp, strength * (kAll + power->TreatRevise) / kAll);
        return report;
    }
    int precision =
        WithStates(*unit, Type::Precision, static_cast<int>(own.Precision)) + (power ? power->SkillPrecision : 90) - 90;
    precision -= ShareOf(precision, Strongest(*unit, StateKind::Blind));
    int dodge = WithStates(*target, Type::Dodge, static_cast<int>(other.Dodge));
    if (Speed(target) > Speed(unit)) dodge += Special(target, Gear::DodgesFirst) / 100;
    if (Random(1, 100) > std::max(precision - dodge, 30)) {
        report->SkillEffects = Effect::Dodgy;
        return report;
    }
    if (skill && !Promises(skill, Promise::Damage)) return report;
    int amount = strength * (kAll + (power ? power->DamageRevise : 0)) / kAll;
    if (Random(1, kAll) <=
        WithStates(*unit, Type::Crit, static_cast<int>(own.Crit)) - static_cast<int>(other.CiritResist)) {
        report->SkillEffects = Effect::Crit;
        amount = amount * std::max(static_cast<int>(own.CritDamage), 15'000) / kAll;
        amount += ShareOf(amount, Special(unit, Gear::SharpensCrits));
        amount -= ShareOf(amount, Special(target, Gear::SoftensCrits));
    }
    amount -= ShareOf(amount, Special(target, Gear::Softens));
    amount -= ShareOf(amount, Strongest(*unit, StateKind::Weak));
    amount += ShareOf(amount, Strongest(*target, StateKind::Marked));
    const int armour =
        WithStates(*target, Type::Defense, static_cast<int>(other.Defense)) - static_cast<int>(own.Penetration);
    const int wound = std::max(amount * 100 / (100 + std::max(armour, 0)), 1), left = static_cast<int>(other.Hp);
    if (const auto worn = gear.find(target->Uuid);
        wound >= left && worn != gear.end() && worn->second.hasBell && mSaved.insert(target->Uuid).second) {
        report->SkillEffects = Effect::Petprotect;
        return report;
    }
    const bool endures = wound >= left && TryToSurvive(*target, report->Buffs);
    report->Value = Alter(*target, Type::Hp, endures ? 1 - left : -wound);
    report->Value->AttriDatas.front()->Dvalue = wound;
    report->IsDead = !IsAlive(target);
    if (report->IsDead) return report;
    for (const auto& ended : EndState(*target, StateKind::Frozen)) report->Buffs.push_back(ended);
    return report;
}

// Lays a state on a target. Its rounds count from the next round on; but a stun or frost that costs the target this
// round's turn already counts this round.
void Fight::Lay(const Unit& unit, const Unit& target, int buff, Msg::TargetReport& hit) {
    const auto state = IsOurs(unit) == IsOurs(target) ? AddState(*target, buff) : InflictState(*target, buff);
    if (!state) return;
    hit.Buffs.push_back(state);
    mStateGivers[{target->Uuid, state->ResultType}] = unit->Uuid;
    const bool isHolding = state->ResultType == StateKind::Stunned || state->ResultType == StateKind::Frozen;
    if (!isHolding || mDone.contains(target->Uuid)) mYoung.insert(state->BuffUUID);
}

void Fight::ScareFriendsOf(const Unit& fallen, StateReports& reports) const {
    for (const Unit& unit : IsOurs(fallen) ? mAttackers : mDefenders)
        for (const auto& fear : Frighten(*unit, kFallenFriend)) reports.push_back(fear);
}

// Spreads a unit's ease or despair to its whole side, the unit itself included.
void Fight::Spread(const Unit& unit, Msg::RoundReport& round) const {
    StateReports reports;
    for (const auto& state : unit->Buffer) {
        if (state->BufferId != kEasy && state->BufferId != kDespairing) continue;
        const int amount = Strength(state->BufferId);
        for (const Unit& one : IsOurs(unit) ? mAttackers : mDefenders) {
            if (!IsAlive(one)) continue;
            const StateReports felt =
                amount > 0 ? Frighten(*one, amount)
                           : StateReports{ApplyEffect(*one, StateKind::Relief, Msg::EAttributeType::Pressure, amount)};
            reports.insert(reports.end(), felt.begin(), felt.end());
        }
    }
    TellStates(round.Starts, *unit, std::move(reports));
}

Fight::Unit Fight::StateGiver(const Unit& unit, int kind) const {
    const auto found = mStateGivers.find({unit->Uuid, kind});
    return found != mStateGivers.end() && HasState(*unit, static_cast<StateKind>(kind)) ? Standing(found->second)
                                                                                        : nullptr;
}

// Returns the targets that a skill really strikes: the enemy who has enraged the unit, or the guard of a single target.
Fight::Side Fight::Meet(const Unit& unit, Side aims) const {
    if (const Unit enemy = StateGiver(unit, StateKind::Enraged)) aims = {enemy};
    const Unit guard = aims.size() == 1 ? StateGiver(aims.front(), StateKind::Guarding) : nullptr;
    return guard ? Side{guard} : aims;
}

// Heals whoever has laid a parasite on the unit, by as much health as it has just drained.
void Fight::Feed(const Unit& unit, StateReports& reports) const {
    const Unit host = StateGiver(unit, StateKind::Parasite);
    const auto drained =
        std::ranges::find(reports, static_cast<int>(StateKind::Parasite), &Msg::BuffReport::ResultType);
    if (!host || drained == reports.end()) return;
    const int amount = (*drained)->Value->AttriDatas.front()->Dvalue;
    reports.push_back(ApplyEffect(*host, StateKind::Heal, Msg::EAttributeType::Hp, amount));
}

void Fight::TellGuard(const Unit& unit, const StateReports& reports) const {
    const Unit guard = StateGiver(unit, StateKind::Guarding);
    for (const auto& report : reports)
        if (guard && report->ResultType == StateKind::Guarding) report->ProtectUUID = guard->Uuid;
}

void Fight::Act(const Unit& unit, Msg::RoundReport& round) {
    Choice choice = mChoices.contains(unit->Uuid) ? mChoices[unit->Uuid] : ChooseFor(unit);
    if (choice.item) {  // the unit uses the item on itself if the friend has fallen
        const Unit target = Standing(choice.targets.front());
        return GiveItem(round, *unit, target ? *target : *unit, choice.item);
    }
    Side reachable = Reachable(unit, choice.skill);
    if (reachable.empty()) {
        choice = ChooseFor(unit);
        reachable = Reachable(unit, choice.skill);
    }
    const auto* row = SkillBaseManager::instance().Find(choice.skill);
    if (!row || reachable.empty()) return;
    // Puts the chosen targets first, then those who stand nearest.
    std::ranges::stable_sort(reachable, {}, [&](const Unit& one) {
        return std::ranges::find(choice.targets, one->Uuid) == choice.targets.end();
    });
    reachable.resize(std::min<size_t>(reachable.size(), std::max(row->AimCount, 1)));
    if (row->AimCamp != kOwnSide) reachable = Meet(unit, std::move(reachable));

    SkillReport skill(round, *unit, choice.skill);
    StateReports& fears = skill.Action().OperaReport->PressureBuffs;
    if (row->Type == kOutburst)
        fears.push_back(ApplyEffect(*unit, StateKind::Relief, Msg::EAttributeType::Pressure,
                                    -static_cast<int>(unit->UnitAttr->Pressure)));
    const auto* power = Power(unit, choice.skill);
    using Effect = Msg::TargetReport::Types::ESkillEffectState;
    std::vector<std::pair<Unit, std::shared_ptr<Msg::TargetReport>>> hits;
    // Strikes all targets before any state is laid: states could alter the next blows.
    for (const Unit& target : reachable) {
        const auto hit = skill.Add(Hit(unit, target, choice.skill));
        if (hit->IsDead) ScareFriendsOf(target, fears);
        if (hit->SkillEffects == Effect::Crit)
            for (const auto& fear : Frighten(*target, kHardBlow)) fears.push_back(fear);
        const bool isMissed = hit->SkillEffects == Effect::Dodgy || hit->SkillEffects == Effect::Petprotect;
        if (!hit->IsDead && !isMissed) hits.emplace_back(target, hit);
    }
    for (const auto& [target, hit] : hits) {
        for (const int buff : power ? power->Buff2Target.buffID : std::vector<int>()) Lay(unit, target, buff, *hit);
        constexpr int kStunned = 2015;  // row of BuffBase
        const int stuns = IsOurs(unit) != IsOurs(target) && hit->Value ? Special(unit, Gear::Stuns) : 0;
        if (stuns && Random(1, kAll) <= stuns) Lay(unit, target, kStunned, *hit);
        TellGuard(target, hit->Buffs);
        if (IsOurs(unit) == IsOurs(target) || !HasState(*target, StateKind::Counter) || !IsAlive(unit)) continue;
        const auto answer = Hit(target, unit, 0);
        answer->Type = Msg::TargetReport::Types::ETargetReportType::CounterAttack;
        Nest(*hit, *target, answer);
    }
    // Removes the frights of units that the same skill has killed.
    std::erase_if(fears, [this](const auto& fear) { return !Standing(fear->TargetUUID); });
    for (const int buff : power ? power->Buff2Self.buffID : std::vector<int>())
        if (const auto state = IsAlive(unit) ? AddState(*unit, buff) : nullptr) {
            skill.AddOwnState(state);
            mYoung.insert(state->BuffUUID);
        }
    const auto used = Skill(unit, choice.skill);
    // Adds a round: the end of this round already takes one off.
    if (power && power->SkillCD > 0) used->Cd = power->SkillCD + 1;
    if (!used || used->IsNotLimitCount) return;
    --used->BattleCount;
    --used->InstanceCount;
}

void Fight::ActAll(Msg::RoundReport& report) {
    mYoung.clear();
    mDone.clear();
    Side order = mAttackers;
    order.insert(order.end(), mDefenders.begin(), mDefenders.end());
    for (const Unit& unit : order) {
        if (!IsAlive(unit)) continue;
        StateReports pains = Suffer(*unit);
        const int recovery = ShareOf(static_cast<int>(unit->UnitAttr->MaxHp), Special(unit, Gear::Heals));
        if (recovery && IsAlive(unit) && unit->UnitAttr->Hp < unit->UnitAttr->MaxHp)
            pains.push_back(ApplyEffect(*unit, StateKind::Heal, Msg::EAttributeType::Hp, recovery));
        Feed(unit, pains);
        TellStates(report.Starts, *unit, std::move(pains));
    }
    for (const Unit& unit : order)
        if (IsAlive(unit)) Spread(unit, report);
    std::ranges::stable_sort(order, std::greater(), &Speed);
    for (const Unit& unit : order) {
        const bool isHeld = IsHeld(*unit) || (Bears(unit, kAfraid) && Random(1, 4) == 1);
        mDone.insert(unit->Uuid);
        if (IsAlive(unit) && !isHeld && GetState() == State::Open) Act(unit, report);
    }
    for (const Unit& unit : order) {
        if (!IsAlive(unit)) continue;
        StateReports ends;
        for (const StateKind kind : {StateKind::Guarding, StateKind::Enraged})
            if (!StateGiver(unit, kind)) std::ranges::copy(EndState(*unit, kind), std::back_inserter(ends));
        std::ranges::copy(CountRound(*unit, GetState() != State::Open, mYoung), std::back_inserter(ends));
        TellGuard(unit, ends);
        TellStates(report.Ends, *unit, std::move(ends));
    }
}

// Takes a round off the wait for each skill; after the fight all skills are ready.
void Fight::LowerCooldowns(Msg::RoundReport& report) const {
    const bool isOver = GetState() != State::Open;
    for (const Side* side : {&mAttackers, &mDefenders})
        for (const Unit& unit : *side) {
            for (const auto& skill : unit->Skill) skill->Cd = isOver ? 0 : std::max(skill->Cd - 1, 0);
            if (side == &mDefenders && !unit->OwnerId) continue;
            report.CdInfos.push_back(std::make_shared<Msg::CDInfo>());
            report.CdInfos.back()->OwnerUUID = unit->Uuid;
            report.CdInfos.back()->Info = unit->Skill;
        }
}

std::shared_ptr<Msg::RoundReport> Fight::PlayRound() {
    auto report = std::make_shared<Msg::RoundReport>();
    report->Round = ++mRound;
    if (mOrderedKinds.empty()) {
        ActAll(*report);
    } else {
        Kinds().at(mOrderedKinds.front())(*this, *report);
        mOrderedKinds.pop_front();
        ++mOrderedRounds;
    }
    mChoices.clear();
    LowerCooldowns(*report);
    report->FightEndFlag = GetState() != State::Open;
    return report;
}

bool Fight::OrderRound(const std::string& kind) {
    if (kind != "all" && !Kinds().contains(kind)) return false;
    if (kind != "all")
        mOrderedKinds.push_back(kind);
    else
        for (const auto& [name, add] : Kinds()) mOrderedKinds.push_back(name);
    return true;
}

bool Promises(int skill, Promise promise) {
    const auto* row = SkillBaseManager::instance().Find(skill);
    return row &&
           std::ranges::count(row->descriptionType.Data, static_cast<int>(promise), &SkillBase::DesData::DesType);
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
