#include "battle/playback/reports/BTOperRptGenerate.h"

#include "battle/playback/actions/Actions.h"
#include "battle/playback/reports/BTBuffReportGenerate.h"
#include "battle/playback/reports/Targets.h"
#include "battle/playback/skills/BTSkillDataMgr.h"
#include "protocol/Fight.h"
#include "protocol/Units.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Skills.h"
#include "world/units/Unit.h"

namespace VurHotfixRunTime {

using namespace BT;

namespace {

using Skill = std::shared_ptr<Msg::SkillOperReport>;
using Target = Msg::TargetReport;
using Type = Target::Types::ETargetReportType;

constexpr float kPopup = 1.5f, kCounterPopup = 0.5f;

Course Wait(BTDatabase&, float seconds) { co_await Seconds{seconds}; }

using Changes = std::vector<std::shared_ptr<Msg::AttriData>>;
Changes ChangesOf(const Target& target) { return target.Value ? target.Value->AttriDatas : Changes(); }

// ---- Reports about one target

// Adds the popups over the target, one after the other; for a splash each comes a second later.
void AddPopups(const Target& target, float seconds, BTComposite& parent) {
    const int effect = static_cast<int>(target.SkillEffects);
    auto popups = std::make_unique<BTSequence>();
    popups->AddChild(Do<AwaitStrike>());
    if (IsMissed(target))
        popups->AddChild(Do<ActionAlterAndPopupAttr>(target.TargetUUID, Record<Msg::AttriData>(), effect, seconds));
    for (const auto& change : IsMissed(target) ? Changes() : ChangesOf(target)) {
        if (!change) continue;
        if (IsSplash(target)) popups->AddChild(Do<Wait>(1.0f));
        popups->AddChild(
            Do<ActionAlterAndPopupAttr>(target.TargetUUID, Record<Msg::AttriData>(change), effect, seconds));
    }
    parent.AddChild(std::move(popups));
}

// Adds the deaths, new units and changes of form that the hit causes. isSplashing: a revival comes later, after the
// damage to other targets.
void AddUnits(const std::shared_ptr<Target>& target, int64_t owner, BTComposite& parent, bool isSplashing = false) {
    auto units = std::make_unique<BTSequence>();
    units->AddChild(Do<AwaitStrike>());
    if (target->Type == Type::CallPartner && !target->NewUnit.empty()) {
        units->AddChild(Do<Wait>(2.5f));
        units->AddChild(Do<ActioncallPartner>(owner, Record<Target>(target)));
    }
    if (target->IsDead) units->AddChild(Do<ActionUnitDead>(target->TargetUUID, EDeadType::Skill));
    if (target->TransformUnit) {
        units->AddChild(Do<Wait>(2.0f));
        units->AddChild(Do<ActionUnitTrans>(owner, target->TransformUnit, target->FighterIndexs));
    }
    if (target->RebornUnit && isSplashing) units->AddChild(Do<Wait>(1.5f));
    if (target->RebornUnit) units->AddChild(Do<ActionUnitBorn>(target->RebornUnit));
    parent.AddChild(std::move(units));
}

// Merges several changes of one attribute into a single one.
Changes Merged(const Changes& changes) {
    Changes merged;
    for (const auto& change : changes) {
        if (!change) continue;
        const auto same = std::ranges::find_if(
            merged, [&](const auto& one) { return one->AttriType == change->AttriType && one->Type == change->Type; });
        if (same == merged.end()) {
            merged.push_back(std::make_shared<Msg::AttriData>(*change));
            continue;
        }
        (*same)->Value = change->Value;
        (*same)->Dvalue += change->Dvalue;
    }
    return merged;
}

// Adds the health that the attacker drains or loses, shown while it hits. If it dies of that, its death is added to
// `further`, which plays after the skill.
void AddDrain(const Skill& nested, BTComposite& parent, BTComposite& further) {
    for (const auto& target : nested->Targets) {
        if (!target || (target->Type != Type::Injury && target->Type != Type::SuckBlood)) continue;
        const int effect = target->Type == Type::Injury ? kInjuryEffect : kBloodEffect;
        auto drain = std::make_unique<BTParallelSequence>();
        drain->AddChild(Do<ActionPlayEffectForSkill>(effect, nested->OwnerUUID));
        for (const auto& change : Merged(ChangesOf(*target)))
            drain->AddChild(Do<ActionAlterAndPopupAttr>(target->TargetUUID, Record<Msg::AttriData>(change),
                                                        static_cast<int>(target->SkillEffects), kPopup));
        auto course = std::make_unique<BTSequence>();
        course->AddChild(Do<AwaitStrike>());
        course->AddChild(std::move(drain));
        parent.AddChild(std::move(course));
        AddUnits(target, nested->OwnerUUID, further);
    }
}

// ---- Skills that follow from a skill

bool IsDrain(const Skill& skill) {
    return AnyTarget(
        skill, [](const Target& target) { return target.Type == Type::Injury || target.Type == Type::SuckBlood; });
}
bool IsCounter(const Skill& skill) {
    return AnyTarget(skill, [](const Target& target) { return target.Type == Type::CounterAttack; });
}

std::shared_ptr<Msg::BuffReport> MarkOf(const Target& target, int64_t owner) {
    const auto mark = std::make_shared<Msg::BuffReport>();
    mark->TargetUUID = owner;
    switch (target.Type) {
        case Type::DoubleHit:
            mark->ResultType = BTOperRptGenerate::kDoubleHit;
            mark->Times = 1;
            break;
        case Type::RevengeHit:
            mark->ResultType = BTOperRptGenerate::kRevengeHit;
            mark->TargetUUID = target.SrcUUID;
            break;
        case Type::PursitHit: mark->ResultType = BTOperRptGenerate::kPursitHit; break;
        default: return nullptr;
    }
    mark->BuffUUID = mark->ResultType;
    mark->BuffID = static_cast<uint32_t>(mark->ResultType);
    return mark;
}

BTNodePtr Scope(const Skill& skill, BTNodePtr child, bool isCounter = false) {
    return std::make_unique<BTScope>(
        [skill, isCounter](BTDatabase& stage) {
            stage.Skill = skill;
            stage.IsStruck = std::make_shared<bool>(false);
            if (isCounter) stage.Closeups = nullptr;  // a counterattack leaves the first skill's close view as it is
        },
        std::move(child));
}

BTNodePtr PlaySkill(const Skill& skill) {
    auto main = std::make_unique<BTParallelSequence>();
    main->AddChild(BTSkillDataMgr::GetBTSkillRootNode(static_cast<int>(skill->SkillID)));
    auto buffs = std::make_unique<BTParallelSequence>();
    auto further = std::make_unique<BTSequence>();
    for (const auto& target : skill->Targets) {
        if (!target) continue;
        AddPopups(*target, kPopup, *main);
        AddUnits(target, skill->OwnerUUID, *main, AnyTarget(skill, IsSplash));
        auto own = std::make_unique<BTSequence>();
        BTBuffReportGenerate::GenerateBuffReportNode(target->Buffs, *own);
        buffs->AddChild(std::move(own));
        for (const Skill& nested : target->Report) {
            if (!nested || nested->Targets.empty() || !nested->Targets[0] || IsCounter(nested)) continue;
            if (IsDrain(nested)) {
                AddDrain(nested, *main, *further);
                continue;
            }
            if (const auto mark = MarkOf(*nested->Targets[0], skill->OwnerUUID))
                further->AddChild(Do<ActionBuffNormalEx>(Record<Msg::BuffReport>(mark)));
            further->AddChild(PlaySkill(nested));
        }
    }
    auto whole = std::make_unique<BTSequence>();
    whole->AddChild(Do<OprateHUD>(true));
    whole->AddChild(std::move(main));
    whole->AddChild(std::move(buffs));
    whole->AddChild(Do<ActionAlignUnitGroup>());
    whole->AddChild(Do<ActionSkillReportEnd>());
    whole->AddChild(std::move(further));
    whole->AddChild(Do<OprateHUD>(false));
    return Scope(skill, std::move(whole));
}

int CounterSkillOf(const BTDatabase& stage, int64_t uuid) {
    const Unit* unit = FindOrTell(stage, uuid, "ActionConnectExSkill");
    const auto* row = unit ? UnitSkillBaseManager::instance().Find(unit->UnitID()) : nullptr;
    if (unit && (!row || !row->CounterSkillID))
        Logger::LogErrorFormat("此单位没有配置反击技能 id -> {0}", unit->UnitID());
    return row ? row->CounterSkillID : 0;
}

}  // namespace

BTNodePtr BTOperRptGenerate::GenerateCounters(const BTDatabase& stage) {
    auto counters = std::make_unique<BTSequence>();
    if (!stage.Skill) return counters;
    for (const auto& target : stage.Skill->Targets) {
        if (!target) continue;
        for (const Skill& counter : target->Report) {
            const int skill = IsCounter(counter) ? CounterSkillOf(stage, target->TargetUUID) : 0;
            if (!skill) continue;
            auto main = std::make_unique<BTParallelSequence>();
            main->AddChild(BTSkillDataMgr::GetBTSkillRootNode(skill));
            for (const auto& struck : counter->Targets) {
                if (!struck || struck->Type != Type::CounterAttack) continue;
                AddPopups(*struck, kCounterPopup, *main);
                BTBuffReportGenerate::GenerateBuffReportNode(struck->Buffs, *main);
                AddUnits(struck, counter->OwnerUUID, *main);
            }
            counters->AddChild(Scope(counter, std::move(main), true));
        }
    }
    return counters;
}

BTNodePtr BTOperRptGenerate::GenerateOperRptNode(const Msg::OperaReport& report) {
    auto whole = std::make_unique<BTSequence>();
    if (const auto& item = report.ItemReport; report.Oper == Msg::EOperType::Item && item) {
        whole->AddChild(Do<ActionUseItem>(item->OwnerUUID, item->TargetUUID, item->ItemId));
        BTBuffReportGenerate::GenerateBuffReportNode(item->Report, *whole);
    } else if (report.Oper == Msg::EOperType::Skill && report.SkillReport) {
        whole->AddChild(PlaySkill(report.SkillReport));
    }
    BTBuffReportGenerate::GenerateBuffReportNode(report.PressureBuffs, *whole);
    return whole;
}

namespace BT {

Course ActionConnectExSkill(BTDatabase& stage) {
    const BTNodePtr counters = BTOperRptGenerate::GenerateCounters(stage);
    counters->Activate(stage);
    while (counters->Tick() == EBTResult::Running) co_await NextFrame{};
}

}  // namespace BT

}  // namespace VurHotfixRunTime
