#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/UIGridTool.h"

namespace Msg {
struct BattleUnitData;
struct SkillData;
}  // namespace Msg

namespace engine {
class CanvasGroup;
}

namespace VurHotfixRunTime {

class WndPlayEffectComponent;
namespace FightMainSkillWndEvent {
struct SelectSkillEvent;
}
namespace FightingCtrlEvents {
struct NoticeRoundReportEvent;
}
namespace FightingEvents {
struct ReleaseSkillCountdownEvent;
}

// Shows the skills of the unit that acts, in every kind of fight: which are ready, which rest, whom they can strike. A
// touch on one fires SelectSkillEvent: the fight then waits for a target.
class FightMainWnd_Skill final : public WindowBase {
public:
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mTip = nullptr; }

private:
    void Refresh();
    void ShowSkill(engine::Node* cell, const Msg::SkillData& skill);
    void SelectSkill(engine::Node* cell, int skillID);

    void OnOpenSkillClick();
    void OnSelectSkill(const FightMainSkillWndEvent::SelectSkillEvent& event);
    void OnSelectItem();  // called when the player picks an item instead of a skill
    void OnCountdown(const FightingEvents::ReleaseSkillCountdownEvent& event);
    void OnRoundReport(const FightingCtrlEvents::NoticeRoundReportEvent& event);
    void OnFightingFinish();
    void EndChoice();

    UIGridTool mSkillGT;
    engine::Ref<engine::CanvasGroup> mLook;
    WndPlayEffectComponent* mEffects = nullptr;
    std::shared_ptr<const Msg::BattleUnitData> mUnit;
    bool mCanSelect = false;
    int mChosen = 0;                   // id of the chosen skill; 0: none
    std::shared_ptr<const void> mTip;  // tells the player what to do now
};

}  // namespace VurHotfixRunTime
