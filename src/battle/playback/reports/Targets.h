#pragma once
#include "protocol/Fight.h"

namespace VurHotfixRunTime {

// Returns true if the target was hit beside the skill's own target: by a splash, or by damage left over from it.
inline bool IsSplash(const Msg::TargetReport& target) {
    using Type = Msg::TargetReport::Types::ETargetReportType;
    return target.Type == Type::Splash || target.Type == Type::Overflow;
}

// Returns true if the target dodged, or a pet caught the hit.
inline bool IsMissed(const Msg::TargetReport& target) {
    using Effect = Msg::TargetReport::Types::ESkillEffectState;
    return target.SkillEffects == Effect::Dodgy || target.SkillEffects == Effect::Petprotect;
}

// Returns whether `holds` is true for any target of the skill; false without a skill.
template <class F>
bool AnyTarget(const std::shared_ptr<const Msg::SkillOperReport>& skill, F&& holds) {
    return skill && std::ranges::any_of(skill->Targets, [&](const auto& one) { return one && holds(*one); });
}

}  // namespace VurHotfixRunTime
