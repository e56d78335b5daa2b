#pragma once
#include "standard.h"

namespace Msg {
struct SkillData;
struct TargetReport;
}  // namespace Msg

namespace VurHotfixRunTime {

class Unit;
class UnitGroup;

// Gives actions and windows the two sides of the fight on the screen. Null between fights.
class FightingHelper {
public:
    static void SetCurrFightingUnitGroup(UnitGroup* attacker, UnitGroup* defencer);
    static void ClearCurrUnitGroup() { SetCurrFightingUnitGroup(nullptr, nullptr); }
    static UnitGroup* GetAttacker() { return smAttacker; }
    static UnitGroup* GetDefencer() { return smDefencer; }
    static Unit* FindUnitEx(int64_t uuid) { return FindUnit(uuid, {smAttacker, smDefencer}); }
    // Returns the unit from the first group that has it; groups may be null.
    static Unit* FindUnit(int64_t uuid, std::initializer_list<UnitGroup*> groups);

    // Returns the place in the list of the index-th target that the skill itself struck, or -1.
    static int GetAtkRealIndex(const std::vector<std::shared_ptr<Msg::TargetReport>>& targetList, int index);
    // Copies the values of a skill that change while it is used.
    static void Assignment(Msg::SkillData& skill, const Msg::SkillData& now);

private:
    static inline UnitGroup *smAttacker = nullptr, *smDefencer = nullptr;
};

}  // namespace VurHotfixRunTime
