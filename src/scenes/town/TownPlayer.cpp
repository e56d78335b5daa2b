#include "scenes/town/TownPlayer.h"

#include "features/character/CharacterDataController.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/pets/PetController.h"
#include "features/pets/PetEvents.h"
#include "framework/Game.h"
#include "protocol/CreateRole.h"
#include "protocol/Units.h"
#include "world/hud/UnitHudInfoComponent.h"
#include "world/units/PetAnimationComponent.h"
#include "world/units/UnitEvents.h"
#include "world/units/UnitKinds.h"
#include "world/units/UnitMoveComponent.h"

namespace VurHotfixRunTime {

namespace {
constexpr float kPath = -2.35f, kLeftEnd = -1.7f, kRightEnd = 1.1f;  // the path between the tavern and the market
constexpr float kSize = 0.5f;                                        // the character's scale beside the houses
}  // namespace

TownPlayer::TownPlayer() {
    if (!Game::Get<CharacterDataController>().CharacterData()) return;
    Appear({0, kPath, 0});
    Listen<UnitEvents::SceneTouchEvent>(&TownPlayer::OnSceneTouch);
    Listen<PetTeamEvent>(&TownPlayer::ShowPet);
    Listen<PetEvolveEvent>(&TownPlayer::ShowPet);
    Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&TownPlayer::Refresh);
    Listen<CharacterDataCtrlEvents::ChangeNameEvent>(&TownPlayer::Refresh);
}

void TownPlayer::Appear(engine::Vec3 place) {
    const auto& hero = Game::Get<CharacterDataController>().CharacterData();
    if (mUnit) mUnit->Dispose();
    mUnit = EntityFactory::Create<LocalPlayer>(hero->PlayerId, Unit::PutSkinID(hero->UnitId, hero->SkinId));
    mUnit->InitAttribute(hero->Name, static_cast<int>(hero->Level), hero->UnitAttr.get(), 0,
                         Game::Get<CharacterDataController>().IsTransfer());
    mUnit->HudInfoComponent()->EnablemHpBar(false);
    mUnit->PlayAnimation("idle_nat", false);
    mUnit->SetLocalPostion(place);
    mUnit->Transform()->SetLocalScale({kSize, kSize, 1});
    ShowPet();
}

// Makes the figure again if the character's dress or name has changed, or a new life has begun.
void TownPlayer::Refresh() {
    const auto& hero = Game::Get<CharacterDataController>().CharacterData();
    if (!hero) return;
    const bool isSame = mUnit->PackedID() == Unit::PutSkinID(hero->UnitId, hero->SkinId) &&
                        mUnit->Name() == hero->Name &&
                        mUnit->IsTransfer() == Game::Get<CharacterDataController>().IsTransfer();
    if (!isSame) Appear(mUnit->Position());
}

TownPlayer::~TownPlayer() {
    if (mUnit) mUnit->Dispose();
}

void TownPlayer::ShowPet() {
    mUnit->RemoveComponent<PetAnimationComponent>();
    const PetData* pet = Game::Get<PetController>().IntoBattlePet();
    if (!pet) return;
    Msg::BattlePetData look;
    look.BaseId = pet->PetID();
    look.IconIdx = pet->Phase();
    mUnit->AddPet(look);
}

void TownPlayer::OnSceneTouch(const UnitEvents::SceneTouchEvent& event) {
    if (!event.IsTouched || event.TouchedPoint.y > 0) return;  // a touch on the sky
    const float way = std::clamp(event.TouchedPoint.x, kLeftEnd, kRightEnd) - mUnit->Position().x;
    if (std::abs(way) > 0.05f) mUnit->MoveComponent()->Walk({way, 0, 0}).Forget();
}

}  // namespace VurHotfixRunTime
