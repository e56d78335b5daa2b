/*
 * Fills the shared skill page with camp skills. The base class draws the list and the bar and
 * calls back here for the ids to list and for the details of the chosen skill. Training and moving
 * along the bar keep the base class's answer, which is no, so camp skills are put on the bar or
 * taken out but not shifted on it.
 */
#include "features/skills/SkillWnd_CampSkill.h"

#include "features/guide/FunctionController.h"
#include "features/remind/RemindController.h"
#include "features/skills/SkillController.h"
#include "features/skills/SkillHelper.h"
#include "protocol/Units.h"
#include "tables/catalogue/Skills.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<SkillWnd_CampSkill, WindowBase>();
// Makes the page a tab of BuildingSkillWnd; isShown ties the tab to an unlocked function, and mark
// to its red dot.
static const TabPage sPage{"SkillWnd_CampSkill",
                           "BuildingSkillWnd",
                           1,
                           {.isShown = IsFunctionOpen<ClientBuildingType::Skill, 2>,
                            .mark = MarkTab<Build_Bubble::Skill, Build_Child::Subset_1>}};

SkillWnd_CampSkill::SkillWnd_CampSkill() : SkillPage(SkillController::kCamp) {}

std::vector<int> SkillWnd_CampSkill::ListedSkills(const UnitSkillBase& row) const { return row.camp.data; }

void SkillWnd_CampSkill::ShowChosen(int skillID) {
    const SkillBase* row = SkillBaseManager::instance().Find(skillID);
    if (!row) return;
    const auto skill = Game::Get<SkillController>().Find(skillID);
    // A skill that is not learnt, or has level 0, is described with the numbers of level 1, so the
    // player sees what it would do.
    const int level = skill ? std::max(skill->Level, 1) : 1;
    const auto* numbers = SkillAttributeBaseManager::instance().Find(skillID, level);
    engine::Node* panel = Find("Skilldetailed");
    SetIcon("Image_Icon", EIconType::Skill, row->Icon, panel);
    SetText("SkillName", row->Name);
    SetText("SkillDes", numbers ? SkillHelper::GetSkillDes(skillID, level) : "");
    // The sentence about the source comes from the table and has a gap for the number, so it is
    // formatted here and not shown as it stands.
    SetText("FromDes", engine::Format(row->campSkillSourceDesc, row->campSkillSource.Num));
    SetText("CostDes", numbers ? std::to_string(numbers->campCost) : "");
}

}  // namespace VurHotfixRunTime
