#include "battle/playback/PlaybackLoader.h"

#include "battle/playback/skills/BTSkillDataMgr.h"
#include "framework/Game.h"
#include "protocol/Fight.h"
#include "protocol/SkillData.h"
#include "protocol/Units.h"
#include "startup/Logger.h"
#include "tables/catalogue/Presentation.h"
#include "tables/catalogue/Skills.h"
#include "world/units/Unit.h"

namespace VurHotfixRunTime {

namespace {

using Bundles = PlaybackLoader::Bundles;

void AddEffect(Bundles& bundles, const std::string& name) {
    if (!name.empty()) bundles.emplace(EABType::Effect, name);
}

void AddNode(Bundles& bundles, const Msg::BTSkillNodeData& node) {
    if (node.ActionPlayEffect)
        for (const auto& effect : node.ActionPlayEffect->MEffect)
            if (effect) AddEffect(bundles, effect->EffectName);
    if (node.ActionPlayEffectEx) AddEffect(bundles, node.ActionPlayEffectEx->EffectName);
    if (node.ActionPlaySound)
        if (const auto* sound = AudioBaseManager::instance().Find(node.ActionPlaySound->AudioID))
            bundles.emplace(EABType::Audio, sound->Name);
    for (const auto& child : node.ChildNodes)
        if (child) AddNode(bundles, *child);
}

void AddUnitData(Bundles& bundles, const std::shared_ptr<Msg::BattleUnitData>& unit) {
    if (unit) PlaybackLoader::AddUnit(bundles, Unit::PutSkinID(unit->UnitId, unit->SkinId));
}

void AddBuffs(Bundles& bundles, const std::vector<std::shared_ptr<Msg::BuffReport>>& reports) {
    for (const auto& report : reports) {
        if (!report) continue;
        if (const auto* row = BuffEffectBaseManager::instance().Find(report->ResultType))
            for (const auto* effect : {&row->StartEffect, &row->ApplyEffect, &row->MissEffect, &row->KeepEffect})
                AddEffect(bundles, effect->EffectName);
        AddUnitData(bundles, report->TransformUnit);
        AddBuffs(bundles, report->EffectReport);
    }
}

void AddSkillReport(Bundles& bundles, const Msg::SkillOperReport& skill) {
    PlaybackLoader::AddSkill(bundles, static_cast<int>(skill.SkillID));
    for (const auto& target : skill.Targets) {
        if (!target) continue;
        AddBuffs(bundles, target->Buffs);
        AddUnitData(bundles, target->RebornUnit);
        AddUnitData(bundles, target->TransformUnit);
        for (const auto& unit : target->NewUnit) AddUnitData(bundles, unit);
        for (const auto& nested : target->Report)
            if (nested) AddSkillReport(bundles, *nested);
    }
}

}  // namespace

void PlaybackLoader::AddUnit(Bundles& bundles, uint32_t unitId) {
    const std::string name = Unit::GetBundleName(unitId);
    bundles.emplace(EABType::Unit, name);
    bundles.emplace(EABType::UnitSkeletonInfo, name);
}

void PlaybackLoader::AddSkill(Bundles& bundles, int skillId) {
    if (const auto* row = SkillBaseManager::instance().Find(skillId)) AddEffect(bundles, row->Effect);
    if (const auto& root = BTSkillDataMgr::GetBTSkillData(skillId)->RootNodeData) AddNode(bundles, *root);
}

Bundles PlaybackLoader::Of(const Msg::RoundReport& report) {
    Bundles bundles{{EABType::Effect, "E_gb_death_CPvur_vdk_001"}, {EABType::Effect, "E_zh_CPvur_vdk"}};
    for (const auto& start : report.Starts)
        if (start) AddBuffs(bundles, start->Buffs);
    for (const auto& action : report.Actions) {
        if (!action) continue;
        AddBuffs(bundles, action->Buffs);
        AddBuffs(bundles, action->PressureBuffs);
        if (!action->OperaReport) continue;
        AddBuffs(bundles, action->OperaReport->PressureBuffs);
        if (action->OperaReport->ItemReport) AddBuffs(bundles, action->OperaReport->ItemReport->Report);
        if (action->OperaReport->SkillReport) AddSkillReport(bundles, *action->OperaReport->SkillReport);
    }
    for (const auto& end : report.Ends)
        if (end) AddBuffs(bundles, end->Buffs);
    return bundles;
}

// ---- Loading

engine::Task<> PlaybackLoader::Load(const Bundles& wanted) {
    for (const auto& [type, name] : wanted) mLoader.AddPreLoadRes(type, name);
    return mLoader.StartLoad();
}

}  // namespace VurHotfixRunTime
