#pragma once
#include "standard.h"

namespace Msg {
struct SkillData;
struct TargetReport;
}  // namespace Msg

namespace VurHotfixRunTime {

class Unit;
class UnitGroup;

// Keeps the two sides of the fight on the screen for actions and windows. Both are null between fights.
class FightingHelper {
public:
    static void SetCurrFightingUnitGroup(UnitGroup* attacker, UnitGroup* defencer);
    static void ClearCurrUnitGroup() { SetCurrFightingUnitGroup(nullptr, nullptr); }
    static UnitGroup* GetAttacker() { return smAttacker; }
    static UnitGroup* GetDefencer() { return smDefencer; }
    static Unit* FindUnitEx(int64_t uuid) { return FindUnit(uuid, {smAttacker, smDefencer}); }
    // Returns the unit from the first group that has it; groups may be null.
    static Unit* FindUnit(int64_t uuid, std::initializer_list<UnitGroup*> groups);

    // Returns the list's place of the index-th target hit by the skill itself, not by a buff or counterattack, or -1.
    static int GetAtkRealIndex(const std::vector<std::shared_ptr<Msg::TargetReport>>& targetList, int index);
    // Copies level, experience, rest and remaining uses from now to skill.
    static void Assignment(Msg::SkillData& skill, const Msg::SkillData& now);

private:
    static inline UnitGroup *smAttacker = nullptr, *smDefencer = nullptr;
};

}  // namespace VurHotfixRunTime
