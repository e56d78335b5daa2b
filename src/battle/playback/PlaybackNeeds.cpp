#include "battle/playback/PlaybackNeeds.h"

#include "battle/playback/skills/BTSkillDataMgr.h"
#include "protocol/Fight.h"
#include "protocol/SkillData.h"
#include "protocol/Units.h"
#include "tables/catalogue/Presentation.h"
#include "tables/catalogue/Skills.h"
#include "world/builders/PreLoader.h"
#include "world/units/Unit.h"

namespace VurHotfixRunTime {

namespace {

constexpr const char* kStage[]{"HUD_Popup_AddHp",
                               "HUD_Popup_AddHpCrit",
                               "HUD_Popup_Damage",
                               "HUD_Popup_DamageCrit",
                               "HUD_Popup_Dodge",
                               "HUD_Popup_BuffApply",
                               "HUD_Popup_UseItem",
                               "HUD_Popup_UseSkill",
                               "HUD_Popup_PressureCure",
                               "HUD_Popup_PressureDamage",
                               "HUD_Popup_Bubble",
                               "HUD_Popup_BooldDamage",
                               "HUD_Popup_PoisonDamage",
                               "HUD_Popup_PoisonDamage2",
                               "HUD_Popup_BooldDamage2",
                               "HUD_Popup_BurnDamage",
                               "HUD_Player",
                               "HUD_Monster",
                               "HUD_Flag",
                               "FightingRoot"};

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

void AddUnitData(PreLoader& loader, const std::shared_ptr<Msg::BattleUnitData>& unit) {
    if (unit) loader.AddUnit(Unit::PutSkinID(unit->UnitId, unit->SkinId));
}

void AddBuffs(PreLoader& loader, const std::vector<std::shared_ptr<Msg::BuffReport>>& reports) {
    for (const auto& report : reports) {
        if (!report) continue;
        if (const auto* row = BuffEffectBaseManager::instance().Find(report->ResultType))
            for (const auto* effect : {&row->StartEffect, &row->ApplyEffect, &row->MissEffect, &row->KeepEffect})
                AddEffect(loader, effect->EffectName);
        AddUnitData(loader, report->TransformUnit);
        AddBuffs(loader, report->EffectReport);
    }
}

void AddSkillReport(PreLoader& loader, const Msg::SkillOperReport& skill) {
    AddSkill(loader, static_cast<int>(skill.SkillID));
    for (const auto& target : skill.Targets) {
        if (!target) continue;
        AddBuffs(loader, target->Buffs);
        AddUnitData(loader, target->RebornUnit);
        AddUnitData(loader, target->TransformUnit);
        for (const auto& unit : target->NewUnit) AddUnitData(loader, unit);
        for (const auto& nested : target->Report)
            if (nested) AddSkillReport(loader, *nested);
    }
}

}  // namespace

void AddStage(PreLoader& loader) {
    for (const char* name : kStage) loader.AddPreLoadRes(EABType::Misc, name);
}

void AddSkill(PreLoader& loader, int skillId) {
    if (const auto* row = SkillBaseManager::instance().Find(skillId)) AddEffect(loader, row->Effect);
    if (const auto& root = BTSkillDataMgr::GetBTSkillData(skillId)->RootNodeData) AddNode(loader, *root);
}

void AddRound(PreLoader& loader, const Msg::RoundReport& report) {
    for (const char* effect : {"E_gb_death_CPvur_vdk_001", "E_zh_CPvur_vdk"}) AddEffect(loader, effect);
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
