#pragma once
#include "features/skills/SkillPanel.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"
#include "ui/lists/TagTool.h"

namespace VurHotfixRunTime {

// Trains the skills of fights: one step for a price, or one skill by itself for some hours.
class TrainingSkillWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "SkillWnd_Training"; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    enum Tab { Training, HangUp };
    void Refresh();
    void ShowChosen();
    void RefreshSkillBtn();
    void OnBtn();
    void OnHangUpBtn(int skillID);
    bool IsHangUpTab() const { return mTags && mTags->GetSelectTagIndex() == HangUp; }

    Rows mSkills;
    std::optional<TagTool> mTags;
    SkillPanel mPanel;
};

}  // namespace VurHotfixRunTime
