/*
 * Fills the tip for one skill at a given level from the tables alone, without the character's
 * record, so it also works for skills the player does not have. The opener calls SetSkill with the
 * id and level.
 */
#include "features/skills/TipsFightSkillWnd.h"

#include "battle/hud/pages/SkillAims.h"
#include "features/skills/SkillHelper.h"
#include "tables/catalogue/Skills.h"
#include "ui/Window.h"
#include "ui/tips/SampleTouch.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TipsFightSkillWnd, WindowBase>();
static const SampleWindow<TipsFightSkillWnd> sSample{
    [] { TipsHelper::ShowSkillTips(SampleTouch(), 101002, 3, OpenBuildingType::SKill); }};

void TipsFightSkillWnd::SetSkill(int skillID, int skillLV) {
    constexpr int kCooldown = 31008;
    const SkillBase* skill = SkillBaseManager::instance().Find(skillID);
    // Without a row there would be an empty tip, so it closes itself.
    if (!skill) return Close();
    SetIcon("SkillIcon", EIconType::Skill, skill->Icon);
    SetText("NameText", skill->Name);
    SetText("FightText", engine::Format("Lv.{0}", skillLV));
    SetText("SkillText", SkillHelper::GetSkillDes(skillID, skillLV));
    const auto* level = SkillAttributeBaseManager::instance().Find(skillID, skillLV);
    // A missing level row and a cooldown of 0 are treated alike: the line is hidden.
    const bool hasCooldown = level && level->SkillCD > 0;
    SetText("CD", hasCooldown ? CommonHelper::Format(kCooldown, level->SkillCD) : "");
    SetActive("CD", hasCooldown);
    ShowAims(Find("SkillGoal"), *skill);
}

}  // namespace VurHotfixRunTime
