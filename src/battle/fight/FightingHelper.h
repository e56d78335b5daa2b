#pragma once
#include "standard.h"

namespace Msg {
struct SkillData;
struct TargetReport;
}  // namespace Msg

namespace VurHotfixRunTime {

class Unit;
class UnitGroup;

// The two sides of the fight on the screen, as the actions and windows that show it find them. None between fights.
class FightingHelper {
public:
    static void SetCurrFightingUnitGroup(UnitGroup* attacker, UnitGroup* defencer);
    static void ClearCurrUnitGroup() { SetCurrFightingUnitGroup(nullptr, nullptr); }
    static UnitGroup* GetAttacker() { return smAttacker; }
    static UnitGroup* GetDefencer() { return smDefencer; }
    static Unit* FindUnitEx(int64_t uuid) { return FindUnit(uuid, {smAttacker, smDefencer}); }
    // In the first of the groups that has it; some may be none.
    static Unit* FindUnit(int64_t uuid, std::initializer_list<UnitGroup*> groups);

    // Where the index-th target stands that was struck by the skill itself, or -1.
    static int GetAtkRealIndex(const std::vector<std::shared_ptr<Msg::TargetReport>>& targetList, int index);
    // What changes about a skill while it is used.
    static void Assignment(Msg::SkillData& skill, const Msg::SkillData& now);

private:
    static inline UnitGroup *smAttacker = nullptr, *smDefencer = nullptr;
};

}  // namespace VurHotfixRunTime
