#pragma once
#include "features/skills/SkillPage.h"
#include "features/skills/SkillPanel.h"

namespace VurHotfixRunTime {

// The skill hall's page for fight skills, which are trained here and put on the bar.
class FightSkillWnd final : public SkillPage {
public:
    FightSkillWnd();
    const char* BundleName() const override { return "SkillWnd_FightSkill"; }

protected:
    void AfterInit() override;
    std::vector<int> ListedSkills(const UnitSkillBase& row) const override;
    void ShowChosen(int skillID) override;
    bool CanTrain(int skillID) const override;
    bool MayMove(int place) const override;

private:
    void Train(int skillID);

    SkillPanel mPanel;
    int mSkill = 0;
};

}  // namespace VurHotfixRunTime
