#include "features/skills/FightSkillWnd.h"

#include "features/guide/FunctionController.h"
#include "features/remind/RemindController.h"
#include "features/skills/SkillController.h"
#include "features/skills/TrainingSkillWnd.h"
#include "framework/Records.h"
#include "protocol/Skill.h"
#include "protocol/Units.h"
#include "tables/catalogue/Skills.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/shared/Checks.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<FightSkillWnd, WindowBase>();
const TabPage sPage{"FightSkillWnd",
                    "BuildingSkillWnd",
                    0,
                    {.isShown = IsFunctionOpen<ClientBuildingType::Skill, 1>,
                     .mark = MarkTab<Build_Bubble::Skill, Build_Child::Subset_0>}};

SkillController& Skills() { return Game::Get<SkillController>(); }

}  // namespace

FightSkillWnd::FightSkillWnd() : SkillPage(SkillController::kFight) {}

void FightSkillWnd::AfterInit() {
    SkillPage::AfterInit();
    mPanel.Use(Find("Skilldetailed"), [this] { Train(mSkill); });
    RegisterEventClick("HangUp", [] { Game::WindowsMgr().ShowWindow<TrainingSkillWnd>(); });
}

std::vector<int> FightSkillWnd::ListedSkills(const UnitSkillBase&) const { return Skills().FightSkills(); }

void FightSkillWnd::ShowChosen(int skillID) {
    mSkill = skillID;
    mPanel.Show(skillID, Skills().Find(skillID).get(), Skills().LevelLimit());
}

bool FightSkillWnd::CanTrain(int skillID) const {
    const auto skill = Skills().Find(skillID);
    return skill && !Skills().WhyNotTrained(skillID) && Skills().CheckSkillUpgrade(skillID, skill->Level);
}

// Lets skills be moved within the bar, but not from or to its first and last place.
bool FightSkillWnd::MayMove(int place) const { return place > 0 && place < SkillController::kPlaces - 1; }

void FightSkillWnd::Train(int skillID) {
    if (const int why = Skills().WhyNotTrained(skillID)) return TipsWnd::ShowText(why);
    const auto* row = SkillAttributeBaseManager::instance().Find(skillID, Skills().Find(skillID)->Level);
    if (!row) return;
    WithEnough(row->tariningCost.ID, row->tariningCost.Num, [skillID] {
        if (!Skills().WhyNotTrained(skillID)) Skills().ReqSkillTraining(skillID);
    });
}

}  // namespace VurHotfixRunTime
