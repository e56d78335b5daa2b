#include "battle/playback/PlaybackNeeds.h"

#include "battle/playback/actions/Actions.h"
#include "battle/playback/reports/BTOperRptGenerate.h"
#include "battle/playback/skills/BTSkillDataMgr.h"
#include "protocol/Fight.h"
#include "protocol/SkillData.h"
#include "protocol/Units.h"
#include "tables/catalogue/Presentation.h"
#include "tables/catalogue/Skills.h"
#include "tables/catalogue/Units.h"
#include "world/builders/PreLoader.h"
#include "world/hud/UnitHudPopupComponent.h"
#include "world/units/Unit.h"

namespace VurHotfixRunTime {

namespace {

constexpr const char* kStage[]{"HUD_Player", "HUD_Monster", "HUD_Flag", "FightingRoot"};
// Names of sounds that the templates of a fight's effects, numbers and countdown play.
constexpr const char* kSounds[]{"fight_begin", "turn_begin", "death", "miss", "hit_crit", "summon"};

void AddEffect(PreLoader& loader, const std::string& name) {
    if (!name.empty()) loader.AddPreLoadRes(EABType::Effect, name);
}

void AddNode(PreLoader& loader, const Msg::BTSkillNodeData& node) {
    if (node.ActionPlayEffect)
        for (const auto& effect : node.ActionPlayEffect->MEffect)
            if (effect) AddEffect(loader, effect->EffectName);
    if (node.ActionPlayEffectEx) AddEffect(loader, node.ActionPlayEffectEx->EffectName);
    if (node.ActionPlaySound)
        if (const auto* sound = AudioBaseManager::instance().Find(node.ActionPlaySound->AudioID))
            loader.AddPreLoadRes(EABType::Audio, sound->Name);
    for (const auto& child : node.ChildNodes)
        if (child) AddNode(loader, *child);
}

// Adds the files of a kind of buff: effects, icon, and the short scene that some kinds have.
void AddState(PreLoader& loader, int buffType) {
    if (const auto* row = BuffEffectBaseManager::instance().Find(buffType)) {
        for (const auto* effect : {&row->StartEffect, &row->ApplyEffect, &row->MissEffect, &row->KeepEffect})
            AddEffect(loader, effect->EffectName);
        if (!row->Icon.empty()) loader.AddPreLoadRes(EABType::IconBuff, row->Icon);
    }
    if (const int scene = BTSkillDataMgr::SceneOfBuff(buffType)) AddSkill(loader, scene);
}

void AddBuffs(PreLoader& loader, const std::vector<std::shared_ptr<Msg::BuffReport>>& reports) {
    for (const auto& report : reports) {
        if (!report) continue;
        AddState(loader, report->ResultType);
        if (report->TransformUnit) AddFighter(loader, *report->TransformUnit);
        AddBuffs(loader, report->EffectReport);
    }
}

void AddSkillReport(PreLoader& loader, const Msg::SkillOperReport& skill) {
    AddSkill(loader, static_cast<int>(skill.SkillID));
    for (const auto& target : skill.Targets) {
        if (!target) continue;
        AddBuffs(loader, target->Buffs);
        for (const auto& unit : {target->RebornUnit, target->TransformUnit})
            if (unit) AddFighter(loader, *unit);
        for (const auto& unit : target->NewUnit)
            if (unit) AddFighter(loader, *unit);
        for (const auto& nested : target->Report)
            if (nested) AddSkillReport(loader, *nested);
    }
}

}  // namespace

void AddStage(PreLoader& loader) {
    for (const char* name : kStage) loader.AddPreLoadRes(EABType::Misc, name);
    for (const char* sound : kSounds) loader.AddPreLoadRes(EABType::Audio, sound);
    for (const char* window : {"FightTipsWnd", "FightActionTipsWnd"}) loader.AddPreLoadRes(EABType::UI, window);
    for (const std::string& popup : UnitHudPopupComponent::Assets()) loader.AddPreLoadRes(EABType::Misc, popup);
}

// Adds the icons that the pages show when the player chooses for this unit.
static void AddIcons(PreLoader& loader, const Msg::BattleUnitData& unit) {
    const auto add = [&loader](EABType type, const std::string& icon) {
        if (!icon.empty()) loader.AddPreLoadRes(type, icon);
    };
    if (const auto* row = UnitBaseManager::instance().Find(static_cast<int>(unit.UnitId)))
        add(EABType::IconUnit, row->fightIcon);
    for (const auto& skill : unit.Skill)
        if (const auto* row = skill ? SkillBaseManager::instance().Find(skill->SkillId) : nullptr)
            add(EABType::IconSkill, row->Icon);
}

// Adds the files of the unit's figure, of its skills, and of the skill that it uses for counterattacks.
void AddFighter(PreLoader& loader, const Msg::BattleUnitData& unit) {
    loader.AddUnit(Unit::PutSkinID(unit.UnitId, unit.SkinId));
    if (unit.OwnerId) AddIcons(loader, unit);
    for (const auto& skill : unit.Skill)
        if (skill) AddSkill(loader, skill->SkillId);
    const auto* row = UnitSkillBaseManager::instance().Find(static_cast<int>(unit.UnitId));
    if (row && row->CounterSkillID) AddSkill(loader, row->CounterSkillID);
}

void AddSkill(PreLoader& loader, int skillId) {
    if (const auto* row = SkillBaseManager::instance().Find(skillId)) AddEffect(loader, row->Effect);
    if (const auto& root = BTSkillDataMgr::GetBTSkillData(skillId)->RootNodeData) AddNode(loader, *root);
}

void AddRound(PreLoader& loader, const Msg::RoundReport& report) {
    AddEffect(loader, BT::kDeathEffect);
    AddEffect(loader, BT::PartnerEffect());
    for (const int row : {BT::kBloodEffect, BT::kInjuryEffect})
        if (const auto* effect = UIEffectBaseManager::instance().Find(row)) AddEffect(loader, effect->name);
    for (const int mark : BTOperRptGenerate::kMarks) AddState(loader, mark);
    for (const auto& start : report.Starts)
        if (start) AddBuffs(loader, start->Buffs);
    for (const auto& action : report.Actions) {
        if (!action) continue;
        AddBuffs(loader, action->Buffs);
        AddBuffs(loader, action->PressureBuffs);
        if (!action->OperaReport) continue;
        AddBuffs(loader, action->OperaReport->PressureBuffs);
        if (action->OperaReport->ItemReport) AddBuffs(loader, action->OperaReport->ItemReport->Report);
        if (action->OperaReport->SkillReport) AddSkillReport(loader, *action->OperaReport->SkillReport);
    }
    for (const auto& end : report.Ends)
        if (end) AddBuffs(loader, end->Buffs);
}

}  // namespace VurHotfixRunTime
