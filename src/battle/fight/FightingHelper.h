#pragma once
#include "standard.h"

namespace Msg {
struct SkillData;
struct TargetReport;
}  // namespace Msg

namespace VurHotfixRunTime {

class Unit;
class UnitGroup;

// Keeps the two sides of the present fight, where actions and windows find its units. Both are null between fights.
class FightingHelper {
public:
    static void SetCurrFightingUnitGroup(UnitGroup* attacker, UnitGroup* defencer);
    static void ClearCurrUnitGroup() { SetCurrFightingUnitGroup(nullptr, nullptr); }
    static UnitGroup* GetAttacker() { return smAttacker; }
    static UnitGroup* GetDefencer() { return smDefencer; }
    static Unit* FindUnitEx(int64_t uuid) { return FindUnit(uuid, {smAttacker, smDefencer}); }
    // Returns the unit from the first group that has it; groups may be null.
    static Unit* FindUnit(int64_t uuid, std::initializer_list<UnitGroup*> groups);

    // Returns the place in targetList of the index-th target that the skill hit, not a buff or counterattack, or -1.
    static int GetAtkRealIndex(const std::vector<std::shared_ptr<Msg::TargetReport>>& targetList, int index);
    // Copies the level, experience, rest and remaining uses of `now` into `skill`.
    static void Assignment(Msg::SkillData& skill, const Msg::SkillData& now);

private:
    static inline UnitGroup *smAttacker = nullptr, *smDefencer = nullptr;
};

}  // namespace VurHotfixRunTime
