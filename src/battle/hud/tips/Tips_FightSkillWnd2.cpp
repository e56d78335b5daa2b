#include "battle/hud/tips/Tips_FightSkillWnd2.h"

#include "battle/hud/pages/SkillAims.h"
#include "features/skills/SkillHelper.h"
#include "tables/catalogue/Skills.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<Tips_FightSkillWnd2, WindowBase>();
static const SampleWindow<Tips_FightSkillWnd2> sSample{101002, 1};

void Tips_FightSkillWnd2::InitData(int skillID, int skillLevel) {
    mSkillID = skillID;
    mSkillLevel = skillLevel;
}

void Tips_FightSkillWnd2::AfterInit() {
    RegisterEventClick("Close", [this] { Close(); });
}

void Tips_FightSkillWnd2::AfterShow() {
    const SkillBase* skill = SkillBaseManager::instance().Find(mSkillID);
    if (!skill) return;
    SetText("NameText", skill->Name);
    SetText("SkillText", SkillHelper::GetSkillDes(mSkillID, mSkillLevel));
    ShowAims(Find("SkillGoal"), *skill);
}

}  // namespace VurHotfixRunTime
