#include "features/inventory/PackWnd.h"

#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/inventory/PackWareHouseWnd.h"
#include "features/pets/PetEvents.h"
#include "framework/Records.h"
#include "protocol/Items.h"
#include "protocol/Pet.h"
#include "protocol/Retinue.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<PackWnd, WindowBase>();
const HubButton sCharacter{{.name = "HeadIcon", .press = [] { OpenWindow("PackWnd", int{PackWnd::Attributes}, 0); }}};
const HubButton sBag{{.name = "Button_Bag",
                      .press = [] { OpenWindow("PackWnd", int{PackWnd::Bag}, 0); },
                      .unlock = {{ClientBuildingType::Bag}}}};
const HubButton sClothing{{.name = "Button_Skin", .press = [] { OpenWindow("PackWnd", int{PackWnd::Clothing}, 0); }}};
const SampleWindow<PackWnd> sSample{int{PackWnd::Bag}, int64_t{0}};

struct Page {
    const char *window, *place;
    std::set<int> tabs;
};
const Page kPages[]{
    {"RoleEquipWnd", "RolePart", {PackWnd::Attributes, PackWnd::Bag, PackWnd::Debris}},
    {"RoleAttriWnd", "AttriPart", {PackWnd::Attributes}},
    {"PackWareHouseWnd", "WareHousePart", {PackWnd::Bag, PackWnd::Supplies}},
    {"PackDebrisWnd", "WareHousePart", {PackWnd::Debris}},
    {"PackBagWnd", "BagPart", {PackWnd::Supplies}},
    {"ClothingPart", "ClothingPart", {PackWnd::Clothing}},
};

}  // namespace

void PackWnd::InitData(int tab, int64_t unitId) {
    mOpenUnitID = std::max<int64_t>(unitId, 0);
    if (tab >= 0 && tab < kTabs) mOpenIndex = tab;
}

void PackWnd::AfterInit() {
    mPages.clear();
    mTags.emplace(Find("Tag"), [this](auto&) {
        if (mTags->GetSelectTagIndex() != mOpenIndex) RefreshUI(mTags->GetSelectTagIndex());
    });
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void PackWnd::AfterShow() {
    Listen<RetinueEvent::RetinueUpdateEvent>(&PackWnd::OnFollower);
    Listen<PetListUpdateEvent>(&PackWnd::OnPet);
    mTags->Select(mOpenIndex);
    RefreshUI(mOpenIndex);
}

void PackWnd::RefreshUI(int tab) {
    mOpenIndex = tab;
    for (const Page& page : kPages)
        if (!page.tabs.contains(tab) && mPages[page.window]) mPages[page.window]->Close();
    for (const Page& page : kPages) {
        if (!page.tabs.contains(tab)) continue;
        WindowBase*& window = mPages[page.window];
        const bool isAlone = tab == Clothing;  // the only page of its tab: CreateChildWindow logs if it is missing
        if (!window && (isAlone || Registry::Find(page.window)))
            window = CreateChildWindow(page.window, Find(page.place));
        if (!window) continue;
        if (auto* store = dynamic_cast<PackWareHouseWnd*>(window))
            store->SetPackType(tab == Bag ? PackWareHouseWnd::PackType::All : PackWareHouseWnd::PackType::Food);
        if (tab == Clothing) GiveValues(*window, {ToValue(mOpenUnitID)});
        if (tab == Clothing || !window->IsVisible()) window->Show();  // Show lets an open page read the new unit
    }
}

// ---- Followers and pets that come by using an item

void PackWnd::OnFollower(const RetinueEvent::RetinueUpdateEvent& event) {
    if (!event.Is(Msg::RListType::AddRetinue) || !event.cmd->RetinueData) return;
    const int unitId = static_cast<int>(event.cmd->RetinueData->RetinueId);
    Game::Get<RetinueController>().SetShowRetinue(unitId);  // the window leads to this follower's page
    OpenWindow("RetinueUnlockWnd", unitId);
}

// Shows a new pet in NewPetWnd, which needs the item that stands for the pet.
void PackWnd::OnPet(const PetListUpdateEvent& event) {
    constexpr int kPetsItem = 16;  // value of ItemBase::subType
    if (event.Cmd->Pltype != Msg::PListType::PetAdd || !event.Cmd->PetData) return;
    const auto& rows = ItemBaseManager::instance().Rows();
    const auto row = std::ranges::find_if(rows, [pet = event.Cmd->PetData->BaseId](const ItemBase& item) {
        return item.subType == kPetsItem && std::atoi(item.num.c_str()) == pet;
    });
    if (row == rows.end()) return;
    const auto call = std::make_shared<Msg::L2C_PetCall>();
    Msg::ItemData& one = Records::Add(call->Oitem);
    one.Count = 1;
    one.Item = std::make_shared<Msg::Item>();
    one.Item->ItemId = row->itemId;
    call->NewPetTag = {0};
    OpenWindow("NewPetWnd", call);
}

}  // namespace VurHotfixRunTime
