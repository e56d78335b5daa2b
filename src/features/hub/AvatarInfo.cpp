#include "features/hub/AvatarInfo.h"

#include "engine/Format.h"
#include "engine/ui/Controls.h"
#include "engine/ui/TextLayout.h"
#include "features/character/CharacterDataController.h"
#include "features/character/TopGradeController.h"
#include "framework/Game.h"
#include "protocol/CreateRole.h"
#include "protocol/Units.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Units.h"
#include "ui/widgets/Show.h"

namespace VurHotfixRunTime {

void AvatarInfo::Init(engine::Node* panel) {
    mHeadIcon = panel->Find<engine::Image>("HeadIcon");
    mName = panel->Find<engine::Text>("Name");
    mLevel = panel->Find<engine::Text>("Level");
    engine::Node* experience = panel->Find("Slider_Exp");
    mExpFill = experience->Find<engine::Image>("Fill");
    mBeyondFill = experience->Find<engine::Image>("BeyondLevelFill");
    mExpText = experience->Find<engine::Text>("Text_Exp");
    mHunger = panel->Find<engine::Slider>("Slider_Hungry");
    mHungerText = mHunger->node()->Find<engine::Text>("Text_Exp");
    mWarning = mHunger->node()->Find("Warning");
    mPressureFill = panel->Find<engine::Image>("PressureFill");
    mInheritor = panel->Find("Inheritor_Bg");
    mBeyond = panel->Find("Beyond");
}

void AvatarInfo::Refresh() {
    const auto& character = Game::Get<CharacterDataController>();
    SetIcon(mHeadIcon, EIconType::Unit, character.SkinBase() ? character.SkinBase()->icon : "");
    mName->SetText(engine::PlainWords(character.Name()));
    mInheritor->SetActive(character.IsTransfer());
    RefreshLevel();
    RefreshNeeds();
}

void AvatarInfo::RefreshLevel() {
    const auto& topGrade = Game::Get<TopGradeController>();
    mLevel->SetText(engine::Format("Lv{0}", Game::Get<CharacterDataController>().Level()));
    mExpText->SetText(topGrade.RefreshFill(mExpFill, mBeyondFill));
    mBeyond->SetActive(topGrade.Lv > 0);
}

void AvatarInfo::RefreshNeeds() {
    constexpr uint32_t kHungry = 51;
    const auto& data = Game::Get<CharacterDataController>().CharacterData();
    if (!data || !data->UnitAttr) return;
    const Msg::UnitAttr& attributes = *data->UnitAttr;
    ShowRatio(mHunger, attributes.Satiation, attributes.MaxSatiation);
    mHungerText->SetText(engine::Format("{0}%", attributes.Satiation));
    mWarning->SetActive(attributes.Satiation < kHungry);
    ShowRatio(mPressureFill, attributes.Pressure, 100);
}

}  // namespace VurHotfixRunTime
