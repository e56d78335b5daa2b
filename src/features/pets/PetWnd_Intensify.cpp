/*
 * Raises the shown pet, either by feeding it or by spending materials on its next star; m_IsLevel
 * chooses the side. The feeding side is left to PetFeeding, which has its own listener and must be
 * stopped on closing. On the star side, each refresh picks the materials and stores them in
 * m_SelectMaterialsDict, and OnStarUp sends exactly that choice. Both sides also show the skill
 * concerned and what the next evolution needs.
 */
#include "features/pets/PetWnd_Intensify.h"

#include "features/guide/GuideController.h"
#include "features/pets/PetController.h"
#include "features/pets/PetEvents.h"
#include "protocol/Pet.h"
#include "rules/Rules.h"
#include "tables/catalogue/Pets.h"
#include "ui/Window.h"
#include "ui/shared/OwnedEvent.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<PetWnd_Intensify, WindowBase>();

constexpr int kTooFew = 447, kNeedsLevel = 30015, kNeedsStar = 30016, kLastPhase = 30017, kNeverEvolves = 30018,
              kTopStar = 30019;  // ids of texts

PetController& Pets() { return Game::Get<PetController>(); }

}  // namespace

void PetWnd_Intensify::AfterInit() {
    mFeeding.Use(Find("Level"));
    m_StarMaterials = ItemBoxes(Find("Content", Find("Star")), Find("PetItem"));
    m_AuraSkill.Use(Find("Text"));
    RegisterEventClick("Promote", [this] { OnStarUp(); });
}

void PetWnd_Intensify::AfterShow() {
    Listen<PetListUpdateEvent>(&PetWnd_Intensify::ShowIntensifyByData);
    Listen<PetSelectEvent>(&PetWnd_Intensify::ShowIntensifyByData);
    Listen<OwnedEvent>(&PetWnd_Intensify::ShowIntensifyByData);
    const PetData* pet = Pets().ShowData();
    // Row 0 serves because the player's own pets stand first. The pointer above may be out of date
    // after this, so ShowIntensifyByData asks for the pet again.
    if (pet && !pet->Hold()) Pets().SetShowData(0);  // only pets that the player has can be raised
    if (!m_IsLevel) Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::PetStar);
    ShowIntensifyByData();
}

void PetWnd_Intensify::BeforeClose() {
    // Stop also makes the next Show open the feeding button afresh.
    mFeeding.Stop();
    m_StarMaterials.Clear();
}

void PetWnd_Intensify::ShowIntensifyByData() {
    const PetData* pet = Pets().ShowData();
    SetActive("Level", m_IsLevel);
    SetActive("Star", !m_IsLevel);
    if (!pet) return;
    m_IsLevel ? mFeeding.Show() : ShowStarIntensify(*pet);
    RefreshBaseData(*pet);
}

// Shows the next star's materials, taken in the order of the table.
void PetWnd_Intensify::ShowStarIntensify(const PetData& pet) {
    const ::PetStartBase* star = pet.PetStartBase;
    // Emptied before the early return, so that materials picked for an earlier pet or star can't
    // be sent for this one.
    m_SelectMaterialsDict.clear();
    SetActive("Max", !pet.NextPetStartBase);
    SetActive("NeedMaterials", pet.NextPetStartBase != nullptr);
    if (!star) return m_StarMaterials.Clear();
    std::vector<std::shared_ptr<ItemData>> materials;
    // The price of the next star stands in the row of the current one. If 10 are needed and the
    // player owns 6 of the first item and 7 of the second, 6 and 4 are taken, and later items are
    // shown but not spent.
    int missing = star->Num;
    for (const int item : star->costItem.itemId) {
        const auto owned = static_cast<int>(Rules::CountOwned(item));
        materials.emplace_back(ItemData::Spawn())->Init(item, owned);
        const int taken = std::min(missing, owned);
        if (taken > 0) m_SelectMaterialsDict.emplace_back(item, taken);
        missing -= std::max(taken, 0);
    }
    m_StarMaterials.Show(materials);
    // Items that the player lacks stay visible in grey, so he can see what else would be accepted.
    for (int cell = 0; cell < m_StarMaterials.Count(); ++cell)
        UIHelper::GreyImage(m_StarMaterials.Get(cell)->Icon, m_StarMaterials.Get(cell)->ItemData->Count < 1);
    // The first number is what was taken, not what is owned, so it never exceeds the price: owning
    // 6 and 2 shows 8 of 10, owning 6 and 7 shows 10 of 10.
    ShowHeld(Find<engine::Text>("NeedNumText"), star->Num - missing, star->Num);
}

void PetWnd_Intensify::RefreshBaseData(const PetData& pet) {
    if (m_IsLevel)
        m_AuraSkill.RefreshByTalentSkill(pet.PetAttributeBase, pet.NextPetAttributeBase);
    else if (pet.PetStartBase)
        m_AuraSkill.RefreshByStarSkill(*pet.PetStartBase);
    engine::Node* evolution = Find("Evolution");
    const auto next = pet.NextPhase();
    SetText("LvText", next ? ColourEffect(CommonHelper::Format(kNeedsLevel, next->level), next->isLevelMet) : "",
            evolution);
    SetText("StarText", next ? ColourEffect(CommonHelper::Format(kNeedsStar, next->star), next->isStarMet) : "",
            evolution);
    // NextPhase never aims at entry 0, so a pet with fewer than two conditions can't evolve at
    // all, while one with more has simply reached its last phase.
    const bool evolves = pet.PetBase->evolve.conditions.size() >= 2;
    SetText("NoneText", next ? "" : CommonHelper::GetTranslate(evolves ? kLastPhase : kNeverEvolves), evolution);
}

void PetWnd_Intensify::OnStarUp() {
    const PetData* pet = Pets().ShowData();
    if (!pet || !pet->PetStartBase) return;
    if (!pet->NextPetStartBase) return TipsWnd::ShowText(kTopStar);
    std::vector<std::shared_ptr<Msg::PetItemCost>> costs;
    int count = 0;
    for (const auto& [item, taken] : m_SelectMaterialsDict) {
        costs.push_back(std::make_shared<Msg::PetItemCost>());
        costs.back()->ItemId = item;
        costs.back()->Num = taken;
        count += taken;
    }
    // The materials picked at the last refresh may fall short or be none at all, so their sum is
    // held against the same row's price before anything is sent.
    if (count < pet->PetStartBase->Num) return TipsWnd::ShowText(kTooFew);
    mWait.Press([&] { Pets().ReqPetStarUp(pet->Pid(), costs); });
}

}  // namespace VurHotfixRunTime
