#include "battle/playback/actions/Actions.h"
#include "battle/playback/reports/Targets.h"
#include "battle/playback/stage/CloseupMgr.h"
#include "protocol/Fight.h"
#include "protocol/SkillData.h"
#include "protocol/Units.h"
#include "tables/catalogue/Presentation.h"
#include "tables/catalogue/Skills.h"
#include "ui/shared/CommonHelper.h"
#include "world/effects/EffectPlayer.h"
#include "world/hud/UnitHudPopupComponent.h"
#include "world/units/Unit.h"
#include "world/units/UnitEffectComponent.h"

namespace VurHotfixRunTime::BT {

namespace {

using Effect = Msg::TargetReport::Types::ESkillEffectState;

// Returns the index-th target that is not the actor.
std::shared_ptr<Msg::TargetReport> OtherTarget(const Msg::SkillOperReport& skill, int index) {
    for (const auto& target : skill.Targets)
        if (target && target->TargetUUID != skill.OwnerUUID && index-- == 0) return target;
    return nullptr;
}

void Play(const Unit* unit, const std::string& name, const Msg::EffectData& data, bool flip) {
    if (auto* effects = unit ? unit->EffectComponent() : nullptr)
        effects->PlayEffect(name, static_cast<float>(data.Duration) * 0.001f, static_cast<float>(data.OffsetX) * 0.01f,
                            static_cast<float>(data.OffsetY) * 0.01f, flip);
}

}  // namespace

// Plays an effect: that of the unit's skin, or for a splashed target the skill's common one. A skill that helps its own
// side counts as hitting now; an attack hits later, as some effects fly to the target first.
void ActionPlayEffect(BTDatabase& stage, Record<Msg::ActionPlayEffectData> data) {
    const int64_t one = OneActor(stage, data->ActorType);
    const auto target = one || !stage.Skill ? nullptr : OtherTarget(*stage.Skill, data->TargetIndex);
    const bool isBlow = target && stage.GroupOf(target->TargetUUID) != stage.GroupOf(stage.Skill->OwnerUUID);
    if (!one && !isBlow) Strike(stage);
    if (data->MEffect.empty() || (!one && !target)) return;
    const Unit* unit = FindOrTell(stage, one ? one : target->TargetUUID, "ActionPlayEffect");
    if (!unit) return;
    const auto& effect = data->MEffect[std::min<size_t>(Unit::SkinID(unit->PackedID()), data->MEffect.size() - 1)];
    if (!effect) return;
    const SkillBase* skill = target && IsSplash(*target)
                                 ? SkillBaseManager::instance().Find(static_cast<int>(stage.Skill->SkillID))
                                 : nullptr;
    const bool isOfSkill = stage.Kind == EBTReportType::Skill && data->ActorType != Msg::EActorType::BuffTarget;
    Play(unit, skill ? skill->Effect : effect->EffectName, *effect, isOfSkill && unit->FlipX());
}

void ActionPlayEffectEx(BTDatabase& stage, Record<Msg::ActionPlayEffectExData> data) {
    engine::Node* place = stage.Closeups ? stage.Closeups->Objs.ActionNode(data->CloseupPos) : nullptr;
    if (!place || !stage.Effects || data->EffectName.empty()) return;
    stage.Effects->PlayEffect(data->EffectName, static_cast<float>(data->Duration) * 0.001f, place,
                              {static_cast<float>(data->OffsetX) * 0.01f, static_cast<float>(data->OffsetY) * 0.01f});
}

void ActionPlayEffectForSkill(BTDatabase& stage, int effect, int64_t uuid) {
    const auto* row = UIEffectBaseManager::instance().Find(effect);
    const Unit* unit = row ? stage.FindUnit(uuid) : nullptr;
    if (!unit) return;
    Msg::EffectData data;
    data.Duration = row->duration;
    Play(unit, row->name, data, unit->FlipX());
}

void ActionPlaySound(BTDatabase&, Record<Msg::ActionPlaySoundData> data) { CommonHelper::PlaySoundByID(data->AudioID); }

Course ActionAlterAndPopupAttr(BTDatabase& stage, int64_t uuid, Record<Msg::AttriData> change, int effect,
                               float seconds) {
    Unit* unit = FindOrTell(stage, uuid, "ActionAlterAndPopupAttr");
    auto* popups = unit ? unit->HudPopupComponent() : nullptr;
    if (!popups) co_return;
    if (effect == static_cast<int>(Effect::Dodgy)) {
        popups->Popup(EPopupType::Dodge);
    } else if (effect == static_cast<int>(Effect::Petprotect)) {
        popups->Popup(EPopupType::PetProtect);
    } else if (change) {
        unit->AlterOneAttrValue(change.get());
        const EPopupType type = CommonHelper::PopupTypeTransForm(change->AttriType, effect, change->Type);
        if (type != EPopupType::Invalid) popups->Popup(type, change->Dvalue);
    }
    co_await Seconds{seconds};
}

}  // namespace VurHotfixRunTime::BT
