#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace Msg {
struct SkillData;
}

namespace VurHotfixRunTime {

// Shows the party's rest: camp skills, points left to pay for them, and the time. The
// scene lets the player touch the target of a skill.
class FightMainWnd_PveCamp final : public WindowBase {
public:
    const char* BundleName() const override { return "FightMainWnd_Camp"; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    void SetActionPoint();
    void ForgetSkill();  // deselects the skill; also called when the player chooses an item
    void ShowSkill(engine::Node* cell, const Msg::SkillData& skill);
    void SelectSkill(int skillID);

    Rows mSkills;
    double mEnd = 0, mLasts = 0;  // end and length of the rest, in real seconds
};

}  // namespace VurHotfixRunTime
