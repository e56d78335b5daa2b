/*
 * Shows a pet's picture, its stars and its star skill, and closes on a click on the mask or after
 * two seconds. InitData has to name the pet before the window is shown, since AfterShow looks it
 * up by that id.
 */
#include "features/pets/StarUpWnd_Pet.h"

#include "features/pets/PetController.h"
#include "tables/catalogue/Pets.h"
#include "tables/catalogue/Presentation.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<StarUpWnd_Pet, WindowBase>();
static constexpr int kOpensAtStar = 782;  // id of a text

void StarUpWnd_Pet::AfterInit() {
    RegisterEventClick("bgmask", [this] { Close(); });
}

void StarUpWnd_Pet::AfterShow() {
    // Without this, time from an earlier showing would count and close the window too soon.
    mPassTime = 0;
    const PetData* pet = Game::Get<PetController>().GetDataByBaseID(mPetId);
    if (!pet || !pet->PetStartBase) return;
    const auto* frame = CommonHelper::GetItemImageBase(pet->PetBase->rarity);
    SetPicture("HeadFrame", "CommonImage", frame ? frame->ReHeadBG : "headkuang2");
    SetIcon("HeadIcon", EIconType::Unit, PetIcon(*pet->PetBase, pet->Phase()));
    ShowStars(Find("StarPart"), pet->Star());
    const ::PetStartBase* skill = StarSkillOf(pet->PetID(), pet->Star());
    SetActive("Skill", skill != nullptr);
    SetActive("past", skill != nullptr);
    if (!skill) return;
    SetIcon("SkillIcon", EIconType::Skill, skill->skillIcon);
    SetText("SkillName", skill->skillName);
    // Shows the skill's old and new effect; or its effect, and the star that unlocks it.
    const bool isActive = skill->star == pet->Star();
    // If the skill belongs to the pet's star 3, the old text comes from the row of star 2. If it
    // opens only at star 5, there is no old text, the arrow is hidden and the new text begins with
    // the star needed.
    const auto* before = isActive ? PetStartBaseManager::instance().Find(pet->PetID(), pet->Star() - 1) : nullptr;
    const std::string did = before ? before->skillDes : "";
    SetText("1", did, Find("past"));
    SetActive("Arrow", !did.empty());
    SetText("2", isActive ? skill->skillDes : CommonHelper::Format(kOpensAtStar, skill->star) + "：" + skill->skillDes,
            Find("past"));
}

void StarUpWnd_Pet::Update(float deltaTime) {
    constexpr float kShown = 2;
    if ((mPassTime += deltaTime) >= kShown) Close();
}

}  // namespace VurHotfixRunTime
