#pragma once
#include "features/skills/SkillPage.h"

namespace VurHotfixRunTime {

// The skills of camps, a page of the skill hall.
class SkillWnd_CampSkill final : public SkillPage {
public:
    SkillWnd_CampSkill();

protected:
    std::vector<int> ListedSkills(const UnitSkillBase& row) const override;
    void ShowChosen(int skillID) override;
};

}  // namespace VurHotfixRunTime
