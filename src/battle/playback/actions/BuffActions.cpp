#include "battle/hud/tips/FightTips.h"
#include "battle/playback/actions/Actions.h"
#include "battle/playback/skills/BTSkillDataMgr.h"
#include "engine/Scene.h"
#include "protocol/Fight.h"
#include "protocol/Units.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Skills.h"
#include "ui/shared/CommonHelper.h"
#include "world/camera/CameraHelper.h"
#include "world/hud/UnitHudPopupComponent.h"
#include "world/units/Unit.h"
#include "world/units/UnitBuffComponent.h"
#include "world/units/UnitEffectComponent.h"

namespace VurHotfixRunTime::BT {

namespace {

using Type = Msg::BuffReport::Types::EAlterType;

constexpr float kEndlessEffect = 10'000;

void Apply(UnitBuffComponent& buffs, const Msg::BuffReport& report) {
    const auto [id, times, data, protector] = std::tie(report.BuffUUID, report.Times, report.Data, report.ProtectUUID);
    switch (report.Type) {
        case Type::Add:
            return buffs.AddBuff(id, static_cast<int>(report.BuffID), report.ResultType, times, data, protector);
        case Type::Remove: return buffs.RemoveBuff(id);
        case Type::Effect: return buffs.BuffEffect(id, times, data, protector);
        case Type::Enhance:
        case Type::Weaken: return buffs.UpdateBuff(id, times, data, protector);
        default: return;
    }
}

const BuffEffectBase::EffectData* EffectOf(const BuffEffectBase& row, Type type) {
    if (type == Type::Add || type == Type::Enhance) return &row.StartEffect;
    if (type == Type::Effect) return &row.ApplyEffect;
    return type == Type::Miss ? &row.MissEffect : nullptr;
}

EffectObject* Play(const Unit& unit, const BuffEffectBase::EffectData& effect, float seconds) {
    auto* effects = unit.EffectComponent();
    return effects ? effects->PlayEffect(effect.EffectName, seconds, static_cast<float>(effect.OffsetX) * 0.01f,
                                         static_cast<float>(effect.offsetY) * 0.01f)
                   : nullptr;
}

// Shows the popup of a buff that takes effect; returns its duration in seconds.
float Popup(const Unit& unit, const BuffEffectBase::PopupData& popup, const Msg::BuffReport& report) {
    constexpr float kPerLetter = 0.1f, kBubble = 1.5f;
    auto* popups = unit.HudPopupComponent();
    if (popup.Duration <= 0 || !popups) return 0;
    const auto type = static_cast<EPopupType>(popup.PopupType);
    if (type == EPopupType::Bubble) {
        const auto* buff = BuffBaseManager::instance().Find(static_cast<int>(report.BuffID));
        if (!buff) return 0;
        popups->Popup(type, 0, buff->FightDesc);
        const auto letters = std::ranges::count_if(buff->FightDesc, [](char byte) { return (byte & 0xC0) != 0x80; });
        return static_cast<float>(letters) * kPerLetter + kBubble;
    }
    const auto* changes = report.Value ? &report.Value->AttriDatas : nullptr;
    popups->Popup(type, changes && !changes->empty() && changes->front() ? changes->front()->Dvalue : 0);
    return static_cast<float>(popup.Duration) * 0.001f;
}

// Plays the short scene that some kinds of buffs have, with the figures of the side on which the buff appeared.
Course PlayScene(BTDatabase& stage, Record<Msg::BuffReport> report) {
    const int scene = BTSkillDataMgr::SceneOfBuff(report->ResultType);
    const BTNodePtr tree = scene ? BTSkillDataMgr::GetBTSkillRootNode(scene) : nullptr;
    if (!tree) co_return;
    BTDatabase own = stage;
    own.Kind = EBTReportType::BuffOnly;
    own.Buff = report;
    own.Party = stage.GroupOf(report->TargetUUID);
    tree->Activate(own);
    while (tree->Tick() == EBTResult::Running) co_await NextFrame{};
}

}  // namespace

Course ActionBuffNormal(BTDatabase& stage, Record<Msg::BuffReport> report) {
    const int64_t uuid = report->TargetUUID;
    Unit* unit = FindOrTell(stage, uuid, "ActionBuffNormal");
    const auto* row = BuffEffectBaseManager::instance().Find(report->ResultType);
    if (!row) Logger::LogErrorFormat("找不到buff表现配置 type = {0}", report->ResultType);
    if (!unit || !row) co_return;
    if (auto* buffs = unit->BuffComponent()) Apply(*buffs, *report);
    float seconds = 0;
    if (const auto* effect = EffectOf(*row, report->Type); effect && !effect->EffectName.empty()) {
        seconds = static_cast<float>(effect->Duration) * 0.001f;
        Play(*unit, *effect, seconds);
    }
    if (report->Type == Type::Effect) seconds = std::max(seconds, Popup(*unit, row->ApplyPopup, *report));
    unit->AlterAttributeValue(report->Value.get());
    if (seconds > 0) co_await Seconds{seconds};
    if (report->Type != Type::Add) co_return;

    unit = stage.FindUnit(uuid);
    auto* buffs = unit ? unit->BuffComponent() : nullptr;
    if (seconds > 0 && buffs && !row->KeepEffect.EffectName.empty() && !buffs->IsExistBuffKeepEffect(row->Type))
        buffs->AddBuffKeepEffect(row->Type, Play(*unit, row->KeepEffect, kEndlessEffect));
    if (!BTSkillDataMgr::SceneOfBuff(report->ResultType)) co_return;
    const Undo undo([] { CameraHelper::ResetHudCamera(); });
    FightTips::Held name;
    if (const auto* buff = BuffBaseManager::instance().Find(static_cast<int>(report->BuffID)))
        name = FightTips::ShowAt(FightTips::EPos::CBTips, buff->Name);
    OprateHUD(stage, true);  // hides all but the state's name and popups
    Course scene = PlayScene(stage, report);
    while (scene.GoOn()) co_await NextFrame{};
}

Course ActionBuffAttachExBT(BTDatabase& stage, Record<Msg::BuffReport> report) {
    const Unit* unit = FindOrTell(stage, report->TargetUUID, "ActionBuffAttachExBT");
    if (!unit) co_return;
    if (auto* buffs = unit->BuffComponent()) Apply(*buffs, *report);
    Course scene = PlayScene(stage, report);
    while (scene.GoOn()) co_await NextFrame{};
}

Course ActionBuffNormalEx(BTDatabase& stage, Record<Msg::BuffReport> report) {
    const Undo undo([&stage, report] {
        const Unit* unit = stage.FindUnit(report->TargetUUID);
        auto* buffs = unit ? unit->BuffComponent() : nullptr;
        if (buffs && buffs->GetBuffDataByID(report->BuffUUID)) buffs->RemoveBuff(report->BuffUUID);
    });
    Course course = ActionBuffNormal(stage, report);
    while (course.GoOn()) co_await NextFrame{};
}

Course ActionBuffTips(BTDatabase& stage, int buffType, int64_t uuid) {
    constexpr float DURATION = 1.5f;
    constexpr int kDeadLine = 19;                  // row of BuffEffectBase
    constexpr int kTried = 417, kNearDeath = 418;  // ids of texts
    FightTips::Held tip;
    if (const Unit* unit = FindOrTell(stage, uuid, "ActionBuffTips"))
        tip = FightTips::ShowAt(FightTips::EPos::CTTips,
                                CommonHelper::Format(buffType == kDeadLine ? kNearDeath : kTried, unit->Name()));
    co_await Seconds{DURATION};
}

}  // namespace VurHotfixRunTime::BT
