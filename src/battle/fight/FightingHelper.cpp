#include "battle/fight/FightingHelper.h"

#include "protocol/Fight.h"
#include "protocol/Units.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime {

void FightingHelper::SetCurrFightingUnitGroup(UnitGroup* attacker, UnitGroup* defencer) {
    smAttacker = attacker;
    smDefencer = defencer;
}

Unit* FightingHelper::FindUnit(int64_t uuid, std::initializer_list<UnitGroup*> groups) {
    for (const UnitGroup* group : groups)
        if (Unit* unit = group ? group->GetUnit(uuid) : nullptr) return unit;
    return nullptr;
}

int FightingHelper::GetAtkRealIndex(const std::vector<std::shared_ptr<Msg::TargetReport>>& targetList, int index) {
    using Type = Msg::TargetReport::Types::ETargetReportType;
    for (size_t at = 0; at < targetList.size(); ++at) {
        const auto& target = targetList[at];
        if (!target || target->Type == Type::Buffer || target->Type == Type::CounterAttack) continue;
        if (index-- == 0) return static_cast<int>(at);
    }
    return -1;
}

void FightingHelper::Assignment(Msg::SkillData& skill, const Msg::SkillData& now) {
    skill.Level = now.Level;
    skill.IsNotLimitCount = now.IsNotLimitCount;
    skill.BattleCount = now.BattleCount;
    skill.InstanceCount = now.InstanceCount;
    skill.Exp = now.Exp;
    skill.Cd = now.Cd;
}

}  // namespace VurHotfixRunTime
