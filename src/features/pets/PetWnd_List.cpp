/*
 * Fills a grid with the pets that PetController knows and lets the player send the chosen one
 * along or call it back. The cells keep only an index, which is turned into a pet through the
 * controller whenever it is needed. Clicks just pass a request or a new choice to the controller;
 * the page is drawn again in full by OnPetUpdate when one of the pet events arrives.
 */
#include "features/pets/PetWnd_List.h"

#include <numeric>

#include "features/pets/PetController.h"
#include "features/pets/PetEvents.h"
#include "tables/catalogue/Pets.h"
#include "ui/Window.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<PetWnd_List, WindowBase>();

constexpr int kColumns = 4, kLeastCells = 16;
constexpr size_t kPlaces = 3;  // places for pets that go along

PetController& Pets() { return Game::Get<PetController>(); }

}  // namespace

void PetWnd_List::AfterInit() {
    m_PetScrollRect.Use(Find("PetBagView"), nullptr, "Select_Bg");
    RegisterEventClick("Button_Battle", [this] { OnIntoBattle(); });
    RegisterEventClick("Button_Out", [this] { OnOutBattle(); });
}

void PetWnd_List::AfterShow() {
    Listen<PetPromoteEvent>(&PetWnd_List::OnPetUpdate);
    Listen<PetListUpdateEvent>(&PetWnd_List::OnPetUpdate);
    Listen<PetSelectEvent>(&PetWnd_List::OnPetUpdate);
    Listen<PetEvolveEvent>(&PetWnd_List::OnPetUpdate);
    Listen<PetTeamEvent>(&PetWnd_List::OnPetUpdate);
    OnPetUpdate();
}

void PetWnd_List::OnPetUpdate() {
    const int pets = Pets().PackShowCount();
    // Rounds up to whole rows of four: 17 pets give (17 + 3) / 4 * 4 = 20 cells, while 5 pets give
    // 8, which is raised to 16.
    const int cells = std::max(kLeastCells, (pets + kColumns - 1) / kColumns * kColumns);
    std::vector<int> places(static_cast<size_t>(cells));
    std::iota(places.begin(), places.end(), 0);
    m_PetScrollRect.Fill(places, std::identity(), [this](engine::Node* cell, int index) { ShowPet(cell, index); });

    const PetData* shown = Pets().ShowData();
    const bool goesAlong = shown && Pets().IsIntoBattlePet(shown->PetID());
    SetActive("Button_Battle", !goesAlong);
    SetActive("Button_Out", goesAlong);
    // Grey is only a look here, so OnIntoBattle checks Hold() again before it sends anything.
    UIHelper::GreyImage(Find<engine::Image>("Button_Battle"), !shown || !shown->Hold());
}

void PetWnd_List::ShowPet(engine::Node* cell, int index) {
    const PetData* pet = Pets().GetDataByIndex(index);
    SetActive("PetInfo", pet != nullptr, cell);
    SetActive("Select_Bg", pet && Pets().IsSelect(pet->PetID()), cell);
    // Captures the index and not the pet, so that a click looks up whichever pet has this place by
    // then. A click on an empty cell finds none and does nothing.
    RegisterEventClick(cell, [index] {
        const PetData* touched = Pets().GetDataByIndex(index);
        if (touched && !Pets().IsSelect(touched->PetID())) Pets().SetShowData(index);
    });
    if (!pet) return;
    auto* frame = Find<engine::Image>("BG (1)", cell);
    auto* icon = Find<engine::Image>("Image_Icon", cell);
    SetPicture(frame, "Pet", pet->PetBase->petFrame);
    SetIcon(icon, EIconType::Unit, PetIcon(*pet->PetBase, pet->Phase()));
    UIHelper::GreyImage(frame, !pet->Hold());
    UIHelper::GreyImage(icon, !pet->Hold());
    SetActive("LvBG", pet->Hold(), cell);
    SetText("Lv_Text", pet->Lv(), cell);
    SetActive("Battle", Pets().IsIntoBattlePet(pet->PetID()), cell);
    ShowStars(Find("StarPart", cell), pet->Star());
}

void PetWnd_List::OnIntoBattle() {
    const PetData* pet = Pets().ShowData();
    if (!pet || !pet->Hold() || Pets().IsIntoBattlePet(pet->PetID())) return;
    // The places that stay 0 are empty, so the request replaces the whole team by this one pet. A
    // localPos of 1 gives {0, Pid, 0}; negative values go to the first place and values above 2 to
    // the last.
    std::vector<int64_t> team(kPlaces);
    const auto place = static_cast<size_t>(std::max(pet->PetBase->localPos, 0));
    team[std::min(place, kPlaces - 1)] = pet->Pid();
    Pets().ReqPetTeamSet(team);
}

void PetWnd_List::OnOutBattle() { Pets().ReqPetTeamSet(std::vector<int64_t>(kPlaces)); }

}  // namespace VurHotfixRunTime
