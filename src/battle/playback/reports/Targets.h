#pragma once
#include "protocol/Fight.h"

namespace VurHotfixRunTime {

// Returns true when the hit was meant for another target, or was more than that target could take.
inline bool IsSplash(const Msg::TargetReport& target) {
    using Type = Msg::TargetReport::Types::ETargetReportType;
    return target.Type == Type::Splash || target.Type == Type::Overflow;
}

// Returns true when the target stepped aside, or a pet caught the blow.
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
