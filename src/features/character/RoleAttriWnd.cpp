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
#include "ui/shared/OpenWindow.h"
#include "ui/shared/UnitAttributes.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<RoleAttriWnd, WindowBase>();

void RoleAttriWnd::AfterInit() {
    RegisterEventClick("GuildSkill", [] { OpenWindow("GuildSkillInfoWnd"); });
}

void RoleAttriWnd::AfterShow() {
    Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&RoleAttriWnd::RefreshAttr);
    Listen<TopGradeUpdateEvent>(&RoleAttriWnd::RefreshAttr);
    RefreshAttr();
}

void RoleAttriWnd::RefreshAttr() {
    RefreshExp();
    const auto character = Game::Get<CharacterDataController>().CharacterData();
    if (!character || !character->UnitAttr) return;
    const Msg::UnitAttr& attributes = *character->UnitAttr;

    engine::Node *health = Find("Health"), *satiation = Find("SatiFaction"), *pressure = Find("Pressure");
    ShowRatio(Find<engine::Image>("Fill", health), attributes.Hp, attributes.MaxHp);
    SetText("HpText", engine::Format("{0}/{1}", attributes.Hp, attributes.MaxHp), health);
    ShowRatio(Find<engine::Image>("Fill", satiation), attributes.Satiation, attributes.MaxSatiation);
    SetText("SatisfactionText", engine::Format("{0}/100", attributes.Satiation), satiation);
    ShowRatio(Find<engine::Image>("Fill", pressure), attributes.Pressure, 100);
    ShowRatio(Find<engine::Image>("Fill2", pressure), static_cast<double>(attributes.Pressure) - 100, 100);
    SetText("PressureText1", engine::Format("{0}/100", attributes.Pressure), pressure);

    ShowUnitAttributes(Find("AtrriPart"), attributes);
}

// Beyond the highest level of this life the top grade grows.
void RoleAttriWnd::RefreshExp() {
    constexpr int kHighestGrade = 300, kGradeExp = 200'000, kAtTheTop = 355;
    const auto& mine = Game::Get<CharacterDataController>();
    const auto& grade = Game::Get<TopGradeController>();
    engine::Node* bar = Find("Exp", Find("ExpTips"));
    auto *fill = Find<engine::Image>("Fill", bar), *beyond = Find<engine::Image>("BeyondLevelFill", bar);
    auto* text = Find<engine::Text>("ExpText", bar);
    grade.RefreshTextFont(Find<engine::Text>("LvlText"), true);

    const bool isBeyond = mine.Level() >= Game::Get<TransferController>().mLimitLv;
    ShowRatio(isBeyond ? fill : beyond, 0, 1);
    if (!isBeyond) {
        const PlayerAttributeBase* level = mine.PlayerAttrBase();
        ShowRatio(fill, mine.Exp(), level ? level->Exp : 0, text);
    } else if (grade.Lv < kHighestGrade) {
        ShowRatio(beyond, grade.Exp, kGradeExp, text);
    } else {
        ShowRatio(beyond, 1, 1);
        SetText(text, CommonHelper::GetTranslate(kAtTheTop));
    }
}

}  // namespace VurHotfixRunTime
