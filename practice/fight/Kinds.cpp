#include "practice/fight/Kinds.h"

#include "practice/Goods.h"
#include "practice/fight/States.h"
#include "tables/catalogue/Skills.h"

namespace practice {

namespace {

using Type = Msg::TargetReport::Types::ETargetReportType;
using Effect = Msg::TargetReport::Types::ESkillEffectState;
using Change = Msg::BuffReport::Types::EAlterType;
using Target = std::shared_ptr<Msg::TargetReport>;

constexpr int kInspired = 2001, kBleeding = 2012, kGuarding = 2016;  // rows of BuffBase
constexpr int kPaperMan = 3002, kLampSlave = 3001;                   // rows of UnitBase

int FirstSkill(const Msg::BattleUnitData& unit) { return unit.Skill.empty() ? 0 : unit.Skill.front()->SkillId; }

// A round that shows one kind of event, played by the first unit of each side, and by others only where needed.
struct Scene {
    Scene(Fight& fight, Msg::RoundReport& round) : fight(fight), round(round) {
        const auto isAlive = [](const auto& unit) { return unit->UnitAttr->Hp > 0; };
        std::ranges::copy_if(fight.Attackers(), std::back_inserter(ours), isAlive);
        std::ranges::copy_if(fight.Defenders(), std::back_inserter(theirs), isAlive);
    }

    // Strikes a light blow, or, with 100 percent, a deadly one.
    Target Blow(const Fight::Unit& target, Type type = Type::Attack, int percent = 3) const {
        const auto report = std::make_shared<Msg::TargetReport>();
        report->TargetUUID = target->Uuid;
        report->SrcUUID = Hero()->Uuid;
        report->Type = type;
        const int amount = std::max(static_cast<int>(target->UnitAttr->MaxHp) * percent / 100, 1);
        const bool isDeadly = percent >= 100;
        const int left = static_cast<int>(target->UnitAttr->Hp) - (isDeadly ? 0 : 1);
        report->Value = Alter(*target, Msg::EAttributeType::Hp, -std::min(amount, left));
        report->IsDead = target->UnitAttr->Hp == 0;
        return report;
    }
    Target Strike(const Fight::Unit& owner, const Target& target) const {
        return SkillReport(round, *owner, FirstSkill(*owner)).Add(target);
    }
    Target StrikeEnemy() const { return Strike(Hero(), Blow(Enemy())); }
    // Returns an enemy whose death does not end the fight.
    Fight::Unit Victim() {
        if (theirs.size() == 1) Call();
        return theirs.back();
    }
    void Call() {
        static int64_t next = 2'000'000;
        const auto partner = Monster(kPaperMan, static_cast<int>(Enemy()->Level), next++);
        const auto call = Strike(Enemy(), std::make_shared<Msg::TargetReport>());
        call->TargetUUID = Enemy()->Uuid;
        call->Type = Type::CallPartner;
        call->NewUnit.push_back(std::make_shared<Msg::BattleUnitData>(*partner));
        call->FighterIndexs.push_back(std::make_shared<Msg::FighterIndexs>());
        call->FighterIndexs.back()->Uuid = partner->Uuid;
        call->FighterIndexs.back()->Index = static_cast<int>(fight.Defenders().size());
        fight.Join(Enemy(), partner);
        theirs.push_back(partner);
    }
    const Fight::Unit& Hero() const { return ours.front(); }
    const Fight::Unit& Enemy() const { return theirs.front(); }

    Fight& fight;
    Msg::RoundReport& round;
    Fight::Side ours, theirs;
};

using Play = void (*)(Scene& scene);

// Shows a blow that sets off another one.
template <Type What, bool IsAnswer = false>
void Further(Scene& scene) {
    const auto struck = scene.StrikeEnemy();
    Nest(*struck, IsAnswer ? *scene.Enemy() : *scene.Hero(), scene.Blow(IsAnswer ? scene.Hero() : scene.Enemy(), What));
}

template <Type What>
void Beside(Scene& scene) {
    SkillReport skill(scene.round, *scene.Hero(), FirstSkill(*scene.Hero()));
    for (const auto& enemy : scene.theirs) skill.Add(scene.Blow(enemy, enemy == scene.Enemy() ? Type::Attack : What));
}

template <Type What>
void Mark(Scene& scene) {
    scene.StrikeEnemy()->Type = What;
}

void Revenge(Scene& scene) {
    const auto struck = scene.StrikeEnemy();
    const auto& friend_ = scene.theirs.back();
    const auto answer = scene.Blow(scene.Hero(), Type::RevengeHit);
    answer->SrcUUID = friend_->Uuid;
    Nest(*struck, *friend_, answer);
}

void InjuryDead(Scene& scene) {
    const auto victim = scene.Victim();
    const auto struck = scene.Strike(victim, scene.Blow(scene.Hero()));
    Nest(*struck, *victim, scene.Blow(victim, Type::Injury, 100));
}

// Gives a unit another form. Its number stays, so that clients still know it.
std::shared_ptr<Msg::BattleUnitData> Transform(Msg::BattleUnitData& unit) {
    const int kind = static_cast<int>(unit.UnitId) == kLampSlave ? kPaperMan : kLampSlave;
    const auto form = Monster(kind, static_cast<int>(unit.Level), unit.Uuid);
    unit = *form;
    return form;
}

void Reborn(Scene& scene) {
    const auto victim = scene.Victim();
    const auto struck = scene.Strike(scene.Hero(), scene.Blow(victim, Type::Attack, 100));
    victim->UnitAttr->Hp = victim->UnitAttr->MaxHp / 2;
    victim->Buffer.clear();
    struck->RebornUnit = std::make_shared<Msg::BattleUnitData>(*victim);
    struck->RebornUnit->UnitAttr = std::make_shared<Msg::UnitAttr>(*victim->UnitAttr);
}

// ---- States, in each place where a round's report can tell of them

// Reports a change of a state. A state whose end is to be reported is laid on just before.
void Lay(StateReports& reports, const Fight::Unit& unit, int buff, Change change) {
    const auto laid = AddState(*unit, buff);
    if (change == Change::Remove) {
        reports.push_back(laid);
        for (const auto& ended : EndState(*unit, static_cast<StateKind>(laid->ResultType))) reports.push_back(ended);
        return;
    }
    laid->Type = change;
    if (change == Change::Effect) laid->Value = Alter(*unit, Msg::EAttributeType::Hp, -1);
    reports.push_back(laid);
}

template <Change What>
void Everywhere(Scene& scene) {
    const auto& [hero, enemy] = std::tie(scene.Hero(), scene.Enemy());
    const int buff = What == Change::Effect ? kBleeding : kInspired;
    const auto start = std::make_shared<Msg::StartReport>();
    for (const auto& unit : {hero, enemy}) start->Buffs.push_back(AddState(*unit, buff));
    for (const auto& unit : {hero, enemy}) Lay(start->Buffs, unit, buff, What);
    scene.round.Starts.push_back(start);
    SkillReport skill(scene.round, *hero, FirstSkill(*hero));
    Lay(skill.Action().Buffs, hero, buff, What);
    Lay(skill.Add(scene.Blow(enemy))->Buffs, enemy, buff, What);
    Lay(skill.Action().OperaReport->PressureBuffs, enemy, buff, What);
    Lay(skill.Action().PressureBuffs, hero, buff, What);
    const auto end = std::make_shared<Msg::EndReport>();
    Lay(end->Buffs, enemy, buff, What);
    scene.round.Ends.push_back(end);
}

StateReport AtStart(Scene& scene, const Fight::Unit& unit, int buff) {
    const auto start = std::make_shared<Msg::StartReport>();
    start->OwnerUUID = unit->Uuid;
    start->Buffs.push_back(AddState(*unit, buff));
    scene.round.Starts.push_back(start);
    return start->Buffs.back();
}

template <int Buff>
void Befall(Scene& scene) {
    AtStart(scene, scene.Hero(), Buff);
}

void BuffDead(Scene& scene) {
    const auto victim = scene.Victim();
    const auto wound = AtStart(scene, victim, kBleeding);
    // Moves the wound from the round's start to its end: the victim may have joined the fight only in this round.
    scene.round.Ends.push_back(std::make_shared<Msg::EndReport>());
    scene.round.Ends.back()->Buffs = std::move(scene.round.Starts.back()->Buffs);
    scene.round.Starts.pop_back();
    wound->Value = Alter(*victim, Msg::EAttributeType::Hp, -static_cast<int>(victim->UnitAttr->Hp));
    wound->IsDead = true;
}

constexpr std::pair<const char*, Play> kKinds[]{
    {"protect",
     [](Scene& scene) {
         const auto target = std::make_shared<Msg::TargetReport>();
         target->TargetUUID = scene.Enemy()->Uuid;
         target->SkillEffects = Effect::Petprotect;
         scene.Strike(scene.Hero(), target);
     }},
    {"counter", Further<Type::CounterAttack, true>},
    {"double", Further<Type::DoubleHit>},
    {"pursue", Further<Type::PursitHit>},
    {"revenge", Revenge},
    {"drain",
     [](Scene& scene) {
         const auto struck = scene.StrikeEnemy();
         const auto drunk = scene.Blow(scene.Hero(), Type::SuckBlood);
         drunk->Value = Alter(*scene.Hero(), Msg::EAttributeType::Hp, 10);
         Nest(*struck, *scene.Hero(), drunk);
     }},
    {"injury",
     [](Scene& scene) {
         const auto struck = scene.StrikeEnemy();
         Nest(*struck, *scene.Hero(), scene.Blow(scene.Hero(), Type::Injury));
     }},
    {"injury-dead", InjuryDead},
    {"splash", Beside<Type::Splash>},
    {"overflow", Beside<Type::Overflow>},
    {"call", [](Scene& scene) { scene.Call(); }},
    {"transform",
     [](Scene& scene) {
         const auto struck = scene.Strike(scene.Enemy(), scene.Blow(scene.Hero(), Type::Transform));
         struck->TransformUnit = Transform(*scene.Enemy());
     }},
    {"reborn", Reborn},
    {"capture",
     [](Scene& scene) {
         Mark<Type::Capture>(scene);
         Mark<Type::CaptureBack>(scene);
     }},
    {"charm",
     [](Scene& scene) {
         Mark<Type::Charm>(scene);
         Mark<Type::CharmBack>(scene);
     }},
    {"add", Everywhere<Change::Add>},
    {"remove", Everywhere<Change::Remove>},
    {"effect", Everywhere<Change::Effect>},
    {"miss", Everywhere<Change::Miss>},
    {"enhance", Everywhere<Change::Enhance>},
    {"weaken", Everywhere<Change::Weaken>},
    {"chain",
     [](Scene& scene) {
         const auto first = AtStart(scene, scene.Enemy(), kBleeding);
         for (const auto& unit : scene.theirs) first->EffectReport.push_back(AddState(*unit, kBleeding));
     }},
    {"buff-dead", BuffDead},
    {"buff-transform",
     [](Scene& scene) { AtStart(scene, scene.Enemy(), kInspired)->TransformUnit = Transform(*scene.Enemy()); }},
    {"guard", [](Scene& scene) { AtStart(scene, scene.Hero(), kGuarding)->ProtectUUID = scene.ours.back()->Uuid; }},
    {"virtue", Befall<3001>},
    {"crash", Befall<3005>},
    {"deadline", Befall<3009>},
    {"stun", Befall<2015>},
    {"item", [](Scene& scene) { GiveItem(scene.round, *scene.Hero(), *scene.ours.back(), KnownItem::Salve); }},
    {"long",  // a round of many blows, longer than a round may take
     [](Scene& scene) {
         for (int blow = 0; blow < 20; ++blow) scene.StrikeEnemy();
     }},
};

}  // namespace

SkillReport::SkillReport(Msg::RoundReport& round, const Msg::BattleUnitData& owner, int skill)
    : mAction(std::make_shared<Msg::ActionReport>()) {
    mAction->OwnerUUID = owner.Uuid;
    mAction->OperaReport = std::make_shared<Msg::OperaReport>();
    mAction->OperaReport->SkillReport = std::make_shared<Msg::SkillOperReport>();
    mAction->OperaReport->SkillReport->OwnerUUID = owner.Uuid;
    mAction->OperaReport->SkillReport->SkillID = static_cast<uint32_t>(skill);
    round.Actions.push_back(mAction);
}

std::shared_ptr<Msg::TargetReport> SkillReport::Add(std::shared_ptr<Msg::TargetReport> target) {
    return mAction->OperaReport->SkillReport->Targets.emplace_back(std::move(target));
}

void SkillReport::AddOwnState(std::shared_ptr<Msg::BuffReport> state) {
    auto& targets = mAction->OperaReport->SkillReport->Targets;
    if (targets.empty() || targets.back()->Type != Type::Buffer) {
        const auto self = Add(std::make_shared<Msg::TargetReport>());
        self->TargetUUID = mAction->OwnerUUID;
        self->Type = Type::Buffer;
    }
    targets.back()->Buffs.push_back(std::move(state));
}

void GiveItem(Msg::RoundReport& round, const Msg::BattleUnitData& owner, Msg::BattleUnitData& target, int item) {
    const auto action = std::make_shared<Msg::ActionReport>();
    action->OwnerUUID = owner.Uuid;
    action->OperaReport = std::make_shared<Msg::OperaReport>();
    action->OperaReport->Oper = Msg::EOperType::Item;
    action->OperaReport->ItemReport = std::make_shared<Msg::ItemOperReport>();
    auto& used = *action->OperaReport->ItemReport;
    used.OwnerUUID = owner.Uuid;
    used.TargetUUID = target.Uuid;
    used.ItemId = item;
    used.Report = UseItem(target, item);
    round.Actions.push_back(action);
}

void Nest(Msg::TargetReport& cause, const Msg::BattleUnitData& owner, std::shared_ptr<Msg::TargetReport> result) {
    const auto skill = std::make_shared<Msg::SkillOperReport>();
    const auto* row = UnitSkillBaseManager::instance().Find(static_cast<int>(owner.UnitId));
    const bool isCounter = result->Type == Type::CounterAttack;
    skill->OwnerUUID = owner.Uuid;
    skill->SkillID = static_cast<uint32_t>(isCounter && row ? row->CounterSkillID : FirstSkill(owner));
    skill->Targets.push_back(std::move(result));
    cause.Report.push_back(skill);
}

const std::map<std::string, Kind>& Kinds() {
    static const auto kinds = [] {
        std::map<std::string, Kind> all;
        for (const auto& [name, play] : kKinds)
            all[name] = [play](Fight& fight, Msg::RoundReport& round) {
                Scene scene(fight, round);
                play(scene);
            };
        return all;
    }();
    return kinds;
}

}  // namespace practice
