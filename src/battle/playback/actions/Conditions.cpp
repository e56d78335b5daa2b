#include "battle/playback/actions/Conditions.h"

#include "battle/playback/reports/Targets.h"
#include "protocol/PVE.h"
#include "protocol/SkillData.h"
#include "world/units/UnitKinds.h"

namespace VurHotfixRunTime::BT {

namespace {

using Target = Msg::TargetReport;
using Type = Target::Types::ETargetReportType;
using Effect = Target::Types::ESkillEffectState;

}  // namespace

bool ConditionIsCrit(const BTDatabase& stage) {
    return AnyTarget(stage.Skill, [](const Target& target) { return target.SkillEffects == Effect::Crit; });
}

bool ConditionIsSelfAsTarget(const BTDatabase& stage) {
    return AnyTarget(stage.Skill, [&](const Target& target) {
        return target.Type == Type::Attack && target.TargetUUID == stage.Skill->OwnerUUID;
    });
}

bool ConditionIsCounterAtk(const BTDatabase& stage) {
    return AnyTarget(stage.Skill, [](const Target&) { return true; });  // true if a target exists: each may strike back
}

bool ConditionIsTargetAsPlayer(const BTDatabase& stage) {
    if (!stage.Skill || stage.Skill->Targets.empty() || !stage.Skill->Targets[0]) return false;
    return dynamic_cast<const Player*>(stage.FindUnit(stage.Skill->Targets[0]->TargetUUID)) != nullptr;
}

bool ConditionlsAdditionalDamage(const BTDatabase& stage, Msg::EActorType actor, int index) {
    if (actor == Msg::EActorType::All) return AnyTarget(stage.Skill, IsSplash);
    if (actor != Msg::EActorType::Target) return false;
    return AnyTarget(stage.Skill, [&](const Target& target) {
        return target.TargetUUID != stage.Skill->OwnerUUID && index-- == 0 && IsSplash(target);
    });
}

bool DrtIsHited(const BTDatabase& stage, int index) {
    if (!stage.Skill || index < 0 || index >= static_cast<int>(stage.Skill->Targets.size())) return false;
    const auto& target = stage.Skill->Targets[static_cast<size_t>(index)];
    return target && !IsMissed(*target);
}

bool DrtIsEqualClearObjResult(const BTDatabase& stage, int result) {
    return stage.Clearup && stage.Clearup->Result && stage.Clearup->Result->ResultType == result;
}

}  // namespace VurHotfixRunTime::BT
