#include "features/character/RoleAttriWnd.h"

#include "features/character/CharacterDataController.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/character/TopGradeController.h"
#include "features/character/TopGradeEvents.h"
#include "features/character/TransferController.h"
#include "protocol/CreateRole.h"
#include "protocol/Units.h"
#include "tables/catalogue/Characters.h"
#include "ui/Window.h"
#include "ui/people/UnitAttributes.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<RoleAttriWnd, WindowBase>();

void RoleAttriWnd::AfterInit() {
    RegisterEventClick("GuildSkill", [] { OpenWindow("GuildSkillInfoWnd"); });
}

void RoleAttriWnd::AfterShow() {
    RefreshAttr();
    Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&RoleAttriWnd::RefreshAttr);
    Listen<TopGradeUpdateEvent>(&RoleAttriWnd::ShowExperience);
}

void RoleAttriWnd::RefreshAttr() {
    const auto character = Game::Get<CharacterDataController>().CharacterData();
    if (!character) return;
    if (character->UnitAttr) {
        ShowUnitState(Find("RoleBar"), *character->UnitAttr);
        SetText("SatisfactionText", engine::Format("{0}/100", character->UnitAttr->Satiation));
        ShowUnitAttributes(Find("AtrriPart"), *character->UnitAttr);
    }
    ShowExperience();
}

void RoleAttriWnd::ShowExperience() {
    constexpr int kHighest = 355;  // id of a text
    const auto& character = Game::Get<CharacterDataController>();
    const auto& topGrade = Game::Get<TopGradeController>();
    topGrade.RefreshTextFont(Find<engine::Text>("LvlText"), true);

    auto* normal = FindByPath<engine::Image>("ExpTips/Exp/Fill");
    auto* beyond = FindByPath<engine::Image>("ExpTips/Exp/BeyondLevelFill");
    auto* text = Find<engine::Text>("ExpText");
    ShowRatio(normal, 0, 1);
    ShowRatio(beyond, 0, 1);
    const int limit = Game::Get<TransferController>().mLimitLv;  // 0: not known yet
    if (!limit || character.Level() < limit) {
        const PlayerAttributeBase* level = character.PlayerAttrBase();
        return ShowRatio(normal, character.Exp(), level ? level->Exp : 0, text);
    }
    if (topGrade.Lv < TopGradeController::MaxLv)
        return ShowRatio(beyond, topGrade.Exp, TopGradeController::MaxExp, text);
    ShowRatio(beyond, 1, 1);
    SetText(text, CommonHelper::GetTranslate(kHighest));
}

}  // namespace VurHotfixRunTime
