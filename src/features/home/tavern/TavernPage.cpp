#include "features/home/tavern/TavernPage.h"

#include "engine/ui/TextLayout.h"
#include "features/character/CharacterDataController.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/followers/RetinueController.h"
#include "protocol/CreateRole.h"
#include "protocol/Units.h"
#include "ui/people/UnitAttributes.h"

namespace VurHotfixRunTime {

void TavernPage::AfterShow() {
    Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&TavernPage::ShowPlayer);
    ShowPlayer();
}

void TavernPage::BeforeClose() { mHeads.Dispose(); }

void TavernPage::ShowPlayer() {
    const auto& character = Game::Get<CharacterDataController>().CharacterData();
    engine::Node* player = Find("PlayerInfo");
    if (!character || !character->UnitAttr || !player) return;
    mHeads.Of(Find("HeadIcon", player)).RefreshData(RetinueController::kPlayer);
    SetText("NameText", engine::PlainWords(character->Name), player);
    SetActive("Hopeless", RetinueController::PressureBuff(character->BufferInfo.get()), player);
    ShowUnitState(Find("RoleBar", player), *character->UnitAttr);
}

}  // namespace VurHotfixRunTime
