#include "battle/playback/actions/Conditions.h"

#include "protocol/Fight.h"
#include "protocol/PVE.h"
#include "protocol/SkillData.h"
#include "world/units/UnitKinds.h"

namespace VurHotfixRunTime::BT {

namespace {

using Target = Msg::TargetReport;
using Type = Target::Types::ETargetReportType;
using Effect = Target::Types::ESkillEffectState;

bool IsSplash(const Target& target) { return target.Type == Type::Splash || target.Type == Type::Overflow; }

template <class F>
bool AnyTarget(const BTDatabase& stage, F&& holds) {
    return stage.Skill &&
           std::ranges::any_of(stage.Skill->Targets, [&](const auto& one) { return one && holds(*one); });
}

}  // namespace

bool ConditionIsCrit(const BTDatabase& stage) {
    return AnyTarget(stage, [](const Target& target) { return target.SkillEffects == Effect::Crit; });
}

bool ConditionIsSelfAsTarget(const BTDatabase& stage) {
    return AnyTarget(stage, [&](const Target& target) {
        return target.Type == Type::Attack && target.TargetUUID == stage.Skill->OwnerUUID;
    });
}

bool ConditionIsCounterAtk(const BTDatabase& stage) {
    return AnyTarget(stage, [](const Target&) { return true; });  // each may be followed by one
}

bool ConditionIsTargetAsPlayer(const BTDatabase& stage) {
    if (!stage.Skill || stage.Skill->Targets.empty() || !stage.Skill->Targets[0]) return false;
    return dynamic_cast<const Player*>(stage.FindUnit(stage.Skill->Targets[0]->TargetUUID)) != nullptr;
}

bool ConditionlsAdditionalDamage(const BTDatabase& stage, Msg::EActorType actor, int index) {
    if (actor == Msg::EActorType::All) return AnyTarget(stage, IsSplash);
    if (actor != Msg::EActorType::Target) return false;
    return AnyTarget(stage, [&](const Target& target) {
        return target.TargetUUID != stage.Skill->OwnerUUID && index-- == 0 && IsSplash(target);
    });
}

bool DrtIsHited(const BTDatabase& stage, int index) {
    if (!stage.Skill || index < 0 || index >= static_cast<int>(stage.Skill->Targets.size())) return false;
    const auto& target = stage.Skill->Targets[static_cast<size_t>(index)];
    return target && target->SkillEffects != Effect::Dodgy && target->SkillEffects != Effect::Petprotect;
}

bool DrtIsEqualClearObjResult(const BTDatabase& stage, int result) {
    return stage.Clearup && stage.Clearup->Result && stage.Clearup->Result->ResultType == result;
}

}  // namespace VurHotfixRunTime::BT
