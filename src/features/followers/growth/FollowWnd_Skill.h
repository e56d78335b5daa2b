#pragma once
#include "features/skills/SkillPanel.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

namespace RetinueEvent {
struct RetinueSkillTrainingEvent;
}

// Trains the skills of the shown follower, up to his own level.
class FollowWnd_Skill final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void OnRetinue();
    void RefreshInfo();
    void RefreshSkill();
    void TrainingClick();
    void OnSkillTraining(const RetinueEvent::RetinueSkillTrainingEvent& event);

    Rows mSkills;  // rows by place in the list
    SkillPanel mPanel;
    WaitButton mWait;
    int mFormerLevel = 0;  // level of the trained skill before the training
};

}  // namespace VurHotfixRunTime
