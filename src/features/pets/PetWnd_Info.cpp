/*
 * Draws the pet that PetController shows and hosts two child windows, one for choosing a pet and
 * one for raising it. Buttons change the selection or send requests through the controller; the
 * drawing follows from its events. A new selection or an evolution rebuilds the figure as well as
 * the data, while updates of the list or the team redraw only the data. A new star plays its
 * effects at once and opens its own window a moment later, counted down in Update.
 */
#include "features/pets/PetWnd_Info.h"

#include "engine/Tween.h"
#include "engine/world/Skeleton.h"
#include "features/guide/FunctionController.h"
#include "features/guide/GuideController.h"
#include "features/pets/PetController.h"
#include "features/pets/PetEvents.h"
#include "features/pets/PetWnd_FidelityTips.h"
#include "features/pets/PetWnd_Intensify.h"
#include "features/pets/PetWnd_List.h"
#include "features/pets/StarUpWnd_Pet.h"
#include "tables/catalogue/Pets.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/pictures/WndPlayEffectComponent.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<PetWnd_Info, WindowBase>();
// The 1 is the number that PetWnd::TabFor returns for the page of the player's pets.
const TabPage sPage{"PetWnd_Info", "PetWnd", 1};

constexpr int kAll = 0, kLevel = 1;                 // numbers of tabs
constexpr int kNewStar = 52, kBurst = 53;           // ids of effects
constexpr int kLevelText = 71, kOpensAtStar = 782;  // ids of texts

PetController& Pets() { return Game::Get<PetController>(); }

}  // namespace

void PetWnd_Info::AfterInit() {
    m_Tab.emplace(Find("Tab"), [this](auto&) { ShowChildWnd(m_Tab->GetSelectTagIndex()); });
    m_EffectComponent = AddComponent<WndPlayEffectComponent>();
    RegisterEventClick("EvolutionTips", [this] { OnEvolution(); });
    RegisterEventClick("Fidelity", [] {
        if (const PetData* pet = Pets().ShowData(); pet && pet->Hold())
            Game::WindowsMgr().ShowWindow<PetWnd_FidelityTips>();
    });
    RegisterEventClick("Button_Next", [this] { TabPetData(1); });
    RegisterEventClick("Button_Before", [this] { TabPetData(-1); });
}

void PetWnd_Info::InitSubWindow() {
    // Both children live in the same node, so ShowChildWnd closes one before it shows the other.
    CreateChildWindow<PetWnd_List>(Find("Info"));
    CreateChildWindow<PetWnd_Intensify>(Find("Info"));
}

void PetWnd_Info::AfterShow() {
    Listen<PetListUpdateEvent>(&PetWnd_Info::RefreshBaseData);
    Listen<PetTeamEvent>(&PetWnd_Info::RefreshBaseData);
    Listen<PetSelectEvent>(&PetWnd_Info::OnPetChange);
    Listen<PetEvolveEvent>(&PetWnd_Info::OnPetEvolve);
    Listen<PetStarEvent>(&PetWnd_Info::OnPetStar);
    constexpr int kLessonsPet = 102;
    // The guide's pet must be chosen before the figure and the data are drawn below.
    if (Game::Get<GuideController>().IsGuideing()) Pets().ShowFirst(kLessonsPet);
    OpenState();
    OnPetChange();
    // m_TabIndex changes only in InitData, not when the player switches tabs, so a new opening
    // without InitData starts at the same tab again.
    ShowChildWnd(m_TabIndex);
}

void PetWnd_Info::BeforeClose() {
    WindowExtendCreateUnit::BeforeClose();
    // The figure is only forgotten here, so CreatPet has no old one to destroy at the next
    // opening. Clearing the countdown drops a star window that was still to come.
    m_PetAnimation = nullptr;
    mNoticeIn = 0;
}

void PetWnd_Info::OpenState() {
    // Tabs count from 0 but their functions from 1: tab 2 is shown if function 3 is open.
    for (int tab = 0; tab < m_Tab->Count(); ++tab)
        SetActive(m_Tab->Get(tab), Game::Get<FunctionController>().GetFunctionOpen(ClientBuildingType::Pet, tab + 1));
}

void PetWnd_Info::ShowChildWnd(int tab) {
    m_Tab->Select(tab);
    // The arrows are of no use beside the list, nor with fewer than two pets to step through.
    SetActive("Change", tab != kAll && Pets().PetCount() > 1);
    auto* list = GetChildWindow<PetWnd_List>();
    auto* training = GetChildWindow<PetWnd_Intensify>();
    if (tab == kAll) {
        training->Close();
        return list->Show();
    }
    list->Close();
    // InitData has to come before Show, because the child picks its level or star side while it is
    // being shown. Any tab other than kLevel gets the star side.
    training->InitData(tab == kLevel);
    training->Show();
}

// Steps through the pets that the player has, round and round: they stand first in the list.
void PetWnd_Info::TabPetData(int step) {
    // Adding the count keeps the sum from going negative: from pet 0 of 3, a step of -1 gives (0 -
    // 1 + 3) % 3 = 2. Without pets nothing happens, which also avoids a division by zero.
    if (const int pets = Pets().PetCount()) Pets().SetShowData((Pets().ShowIndex() + step + pets) % pets);
}

// ---- The figure

void PetWnd_Info::OnPetChange() {
    CreatPet();
    RefreshBaseData();
}

void PetWnd_Info::CreatPet() {
    // The member is already null when DestroyPet runs, so it never points to a figure being
    // destroyed.
    if (m_PetAnimation) DestroyPet(std::exchange(m_PetAnimation, nullptr));
    // The lock stays hidden until OnPetAnimationLoaded decides about it for the new figure.
    SetActive("Lock", false);
    if (const PetData* pet = Pets().ShowData()) m_PetAnimation = CreatePet(pet->PetID(), pet->Phase(), Find("Scaler"));
}

// Fades the figure in. A pet that the player lacks turns grey.
void PetWnd_Info::OnPetAnimationLoaded(WindowModel& model) {
    const PetData* pet = Pets().ShowData();
    const bool isLocked = pet && !pet->Hold();
    SetActive("Lock", isLocked);
    model.FadeIn();
    if (isLocked) engine::ColorTo(model.node(), {0.6f, 0.6f, 0.6f, 1}, 0.5f).SetRealTime();
}

// ---- Data of the shown pet

void PetWnd_Info::RefreshBaseData() {
    const PetData* pet = Pets().ShowData();
    if (!pet) return;
    // Effects still playing end with each refresh, so a new one has to be started after it, as
    // OnPetEvolve does.
    m_EffectComponent->ClearAllEffect();
    const auto next = pet->NextPhase();
    SetActive("EvolutionTips", pet->Hold() && next && next->isLevelMet && next->isStarMet);
    SetActive("IntoBattle", Pets().IsIntoBattlePet(pet->PetID()));
    SetText("LvText", pet->Hold() ? CommonHelper::Format(kLevelText, pet->Lv()) : "");
    SetText("NameText", pet->PetName());
    SetText("FightText", pet->PetAttributeBase ? pet->PetAttributeBase->fight : 0);
    ShowStars(Find("StarPart"), pet->Star());
    RefreshFidelity(*pet);
    RefreshSkills(*pet);
}

void PetWnd_Info::RefreshFidelity(const PetData& pet) {
    const auto& stages = pet.PetBase->loyaltyStage.loyalty;
    engine::Node* bar = Find("Fidelity");
    SetText("Text", pet.LoyaltyLv(), bar);
    const auto next = std::ranges::upper_bound(stages, pet.Loyalty());
    // The bar covers only the current stage: with thresholds 100 and 300, a loyalty of 150 fills
    // 50 of 200. Past the last threshold both ends are equal, and the bar is drawn full as 1 of 1.
    const int from = next == stages.begin() ? 0 : *std::prev(next);
    const int to = next == stages.end() ? from : *next;
    ShowRatio(Find<engine::Image>("Fill", bar), to > from ? pet.Loyalty() - from : 1, std::max(to - from, 1));
}

void PetWnd_Info::RefreshSkills(const PetData& pet) {
    engine::Node *talent = Find("LevelSkill"), *star = Find("StarSkill");
    if (const auto* row = pet.PetAttributeBase) {
        SetIcon("Image", EIconType::Skill, row->skillIcon, talent);
        SetText("SkillName", row->skillName, talent);
        SetText("SkillObtain", row->skillDes + LoyaltyBonus(pet.PetID(), pet.Lv(), pet.LoyaltyLv()), talent);
    }
    const ::PetStartBase* row = StarSkillOf(pet.PetID(), pet.Star());
    SetActive(star, row != nullptr);
    if (!row) return;
    // StarSkillOf may return a later star's row. A pet with 2 stars whose next skill comes at 4
    // sees that skill as inactive, with the star it opens at; at 4 stars the same row is active
    // and the hint is empty.
    const bool isActive = row->star == pet.Star();
    SetIcon("Image", EIconType::Skill, row->skillIcon, star);
    SetText("SkillName", row->skillName, star);
    SetText("SkillObtain", ColourEffect(row->skillDes, isActive), star);
    SetText("Unlock", isActive ? "" : CommonHelper::Format(kOpensAtStar, row->star), star);
}

// ---- Stars and evolution

void PetWnd_Info::OnPetStar(const PetStarEvent& event) {
    constexpr float kNotice = 1.1f;
    const PetData* pet = Pets().ShowData();
    const auto& stars = Find("StarPart")->Children();
    // The record already holds the new star, so a pet that has risen to 3 lights up the third
    // node, index 2. The range test protects that index, and stars of pets not on show are
    // ignored.
    if (!pet || pet->Pid() != event.Pid || pet->Star() < 1 || pet->Star() > std::ssize(stars)) return;
    m_EffectComponent->PlayEffect(kNewStar, stars[static_cast<size_t>(pet->Star()) - 1].get());
    m_EffectComponent->PlayEffect(kBurst, Find("Effects"));
    mNoticeIn = kNotice;
    // Remembered because the player may have stepped to another pet before the countdown ends.
    mRisen = pet->PetID();
}

void PetWnd_Info::Update(float deltaTime) {
    // The second test counts down only while time is left. The frame that takes it to 0 or below
    // opens the window, and from then on the first test stops it from opening again.
    if (mNoticeIn <= 0 || (mNoticeIn -= deltaTime) > 0) return;
    Game::WindowsMgr().ShowWindow<StarUpWnd_Pet>(mRisen);
}

void PetWnd_Info::OnPetEvolve(const PetEvolveEvent& event) {
    OnPetChange();
    const PetData* pet = Pets().ShowData();
    if (pet && pet->Pid() == event.Pid) m_EffectComponent->PlayEffect(kBurst, Find("Effects"));
}

void PetWnd_Info::OnEvolution() {
    // Level and star aren't tested here, since RefreshBaseData shows this button only when both
    // are met.
    if (const PetData* pet = Pets().ShowData(); pet && pet->Hold()) Pets().ReqPetEvolve(pet->Pid());
}

}  // namespace VurHotfixRunTime
