#include "battle/hud/pages/FightMainWnd_Pet.h"

#include "battle/hud/ShowOwnPet.h"
#include "features/pets/PetData.h"
#include "protocol/Units.h"
#include "scenes/procedures/ProcedureHelper.h"
#include "tables/catalogue/Pets.h"
#include "ui/Window.h"
#include "ui/widgets/Show.h"
#include "world/units/UnitHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sPage = Describe<FightMainWnd_Pet, WindowBase>();
const auto sTips = Describe<BuffTipsWndPet, WindowBase>();

auto SamplePet() {
    auto pet = std::make_shared<Msg::BattlePetData>();
    pet->BaseId = 101;
    pet->Level = 12;
    pet->Star = 4;
    pet->LoyaltyIdx = 2;
    return pet;
}
const SampleWindow<FightMainWnd_Pet> sSamplePage{[] { Game::WindowsMgr().ShowWindow<FightMainWnd_Pet>(SamplePet()); }};
const SampleWindow<BuffTipsWndPet> sSampleTips{[] { Game::WindowsMgr().ShowWindow<BuffTipsWndPet>(SamplePet()); }};

}  // namespace

void ShowOwnPet(const std::vector<std::shared_ptr<Msg::BattleUnitData>>& team) {
    for (const auto& member : team)
        for (const auto& pet : UnitHelper::IsOwn(member->Uuid) ? member->PetData : decltype(member->PetData)())
            if (pet && !pet->IsNull) Game::WindowsMgr().ShowWindow<FightMainWnd_Pet>(pet);
}

void FightMainWnd_Pet::AfterInit() {
    RegisterEventClick("Button", [this] { Game::WindowsMgr().ShowWindow<BuffTipsWndPet>(petdata); });
}

void FightMainWnd_Pet::AfterShow() {
    const PetBase* row = petdata ? PetBaseManager::instance().Find(petdata->BaseId) : nullptr;
    SetActive("Button", row != nullptr);
    SetActive("Mission", ProcedureHelper::Present() == EProcedureType::Pve);
    if (row) SetIcon("Icon", EIconType::Unit, PetIcon(*row, petdata->IconIdx));
}

void BuffTipsWndPet::AfterInit() {
    mSkills.Use(Find("Content"), Find("BuffItem"));
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void BuffTipsWndPet::AfterShow() {
    std::vector<std::pair<std::string, std::string>> skills;
    if (const auto* talent = PetAttributeBaseManager::instance().Find(PetData->BaseId, PetData->Level))
        skills.emplace_back(talent->skillName,
                            talent->skillDes + LoyaltyBonus(PetData->BaseId, PetData->Level, PetData->LoyaltyIdx));
    if (const auto* star = StarSkillOf(PetData->BaseId, PetData->Star)) {
        constexpr int kOpensAtStar = 782;
        const bool isActive = star->star == PetData->Star;
        skills.emplace_back(
            isActive ? star->skillName : star->skillName + "  " + CommonHelper::Format(kOpensAtStar, star->star),
            ColourEffect(star->skillDes, isActive));
    }
    mSkills.Fill(skills, [this](engine::Node* row, const std::pair<std::string, std::string>& skill) {
        SetText("Text_BuffName", skill.first, row);
        SetText("Text_BuffDesc", skill.second, row);
    });
}

}  // namespace VurHotfixRunTime
