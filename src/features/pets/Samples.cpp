// Sample data: pets in different states.
#include "features/pets/NewPetWnd.h"
#include "features/pets/PetController.h"
#include "features/pets/PetWnd.h"
#include "features/pets/PetWnd_FidelityTips.h"
#include "features/pets/PetWnd_Info.h"
#include "features/pets/PetWnd_Intensify.h"
#include "features/pets/PetWnd_List.h"
#include "features/pets/PetWnd_Summon.h"
#include "features/pets/StarUpWnd_Pet.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/Items.h"
#include "protocol/PetCommands.h"
#include "ui/framework/WindowPreview.h"
#include "ui/items/SampleItem.h"

namespace VurHotfixRunTime {

namespace {

// Fills the pet data by way of the same commands that carry the server's replies, so the sample
// windows read it from their usual sources.
const SampleData sPets{[] {
    ReceiveCommand<L2C_PetList>([](auto& reply) {
        for (const int kind : {101, 102, 103, 104}) {
            Msg::PetData& pet = Records::Add(reply.Petdatas);
            pet.Pid = kind - 100;
            pet.BaseId = kind;
            // Kinds 101 to 104 become levels 24, 32, 40 and 48, with stars 3 to 6.
            pet.Level = 8 * (kind - 98);
            pet.Star = kind - 98;
            pet.Exp = 120;
            pet.IconIdx = kind == 104 ? 1 : 0;
            pet.Loyalty = kind == 101 ? 1000 : 180;
            pet.LoyaltyIdx = kind == 101 ? 3 : 1;
            pet.DayLoyalty = 15;
        }
    });
    // Pid 1 belongs to kind 101, so one pet goes along and two places stay empty.
    ReceiveCommand<L2C_PetTeam>([](auto& reply) { reply.Pid = {1, 0, 0}; });
}};

// Shows a page within the pets' house.
template <class Page>
struct SamplePage {
    // Registers a function under the type of the page; the house is opened, and the tab chosen,
    // only when that function runs.
    explicit SamplePage(int tab, int page = 0) {
        AddSampleWindow(typeid(Page), [tab, page]() -> WindowBase* {
            return WhenShown(Game::WindowsMgr().ShowWindow<PetWnd>(), [tab, page](WindowBase&) {
                auto* pets = Game::WindowsMgr().FindWindow<PetWnd>();
                // PetWnd_Info gets the page number for each sample. The feeding and list samples
                // open the same tab as sInfo and differ from it in this number alone.
                pets->GetChildWindow<PetWnd_Info>()->InitData(page);
                // Gives the other tab only for 0 and 1, so a sample must use one of these two.
                pets->TabIndex(1 - tab);  // leaves the page, so that the next line opens it anew
                pets->TabIndex(tab);
            });
        });
    }
};
const SamplePage<PetWnd_Summon> sSummon{0};
const SamplePage<PetWnd_Info> sInfo{1};
const SamplePage<PetWnd_Intensify> sFeeding{1, 1};
const SamplePage<PetWnd_List> sStar{1, 2};

const SampleWindow<StarUpWnd_Pet> sRisen{103};
const SampleWindow<NewPetWnd> sNew{[] {
    ReceiveCommand<L2C_PetCall>([](auto& reply) {
        // Item 105001 comes twice, so the window also has to show a repeated entry.
        for (const int id : {105001, 120036, 105002, 133001, 105001}) reply.Oitem.push_back(SampleItem(id, 3));
        reply.NewPetTag = {1};
    });
}};

}  // namespace

}  // namespace VurHotfixRunTime
