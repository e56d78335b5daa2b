#include "features/skills/BuildingSkillWnd.h"

#include "features/character/CharacterDataController.h"
#include "features/character/TransferController.h"
#include "features/guide/FunctionController.h"
#include "features/guide/GuideController.h"
#include "features/remind/RemindController.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<BuildingSkillWnd, WindowBase>();
static const TabPage sPage{
    "BuildingSkillWnd",
    "BuildingWnd",
    3,
    {.isShown = IsFunctionOpen<ClientBuildingType::Skill>, .mark = MarkTab<Build_Bubble::Skill, true>}};

void BuildingSkillWnd::AfterShow() {
    TabWindowBase::AfterShow();
    const int level = Game::Get<CharacterDataController>().Level(), limit = Game::Get<TransferController>().mLimitLv;
    if (limit > 0 && level >= limit)
        Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::InstanceBeyondStart);
}

}  // namespace VurHotfixRunTime
