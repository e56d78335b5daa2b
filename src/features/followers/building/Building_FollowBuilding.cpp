/*
 * Shows the roster beside tabbed pages about the chosen follower. InitSubWindow creates both,
 * AfterShow starts listening and opens them, and BeforeClose undoes what the tabs have set. Tabs
 * and roster work together through a flag in RetinueController, which says whether the roster also
 * has the followers whom the player lacks.
 */
#include "features/followers/building/Building_FollowBuilding.h"

#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/building/FollowWnd_AllFollow.h"
#include "features/guide/FunctionController.h"
#include "features/remind/RemindController.h"
#include "protocol/Retinue.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

using namespace RetinueEvent;

static const auto sType = Describe<Building_FollowBuilding, WindowBase>();
static const TabPage sPage{
    "Building_FollowBuilding",
    "BuildingWnd",
    static_cast<int>(ClientBuildingType::Follow),
    {.isShown = IsFunctionOpen<ClientBuildingType::Follow>, .mark = MarkTab<Build_Bubble::Follow, true>}};

void Building_FollowBuilding::AfterInit() {
    // On the book's tab, the list also has the followers whom the player lacks.
    const auto chosen = [](int tab, WindowBase*) {
        Game::Get<RetinueController>().SetIsAllRetinueInfo(tab == Illustration);
    };
    SetTabRoot(Find("Tab"), chosen, {}, &Building_FollowBuilding::IsTabShown);
}

void Building_FollowBuilding::InitSubWindow() {
    CreateChildWindow<FollowWnd_AllFollow>(Find("Roster"));
    AddPages(Find("Info"));
}

void Building_FollowBuilding::AfterShow() {
    // Listening starts before the tabs open, so events fired while they open are heard too.
    Listen<RetinueUpdateEvent>(&Building_FollowBuilding::OnUpdateInfo);
    Listen<RetinueWeaponEvent>(&Building_FollowBuilding::ToWeaponWnd);
    TabWindowBase::AfterShow();
    GetChildWindow<FollowWnd_AllFollow>()->Show();
}

// The flag lives in the controller, not in this window; left on, it would widen the roster for its
// other users.
void Building_FollowBuilding::BeforeClose() { Game::Get<RetinueController>().SetIsAllRetinueInfo(false); }

bool Building_FollowBuilding::IsTabShown(int tab, WindowBase*) {
    const bool hasSomeone = tab == Illustration || Game::Get<RetinueController>().ExistingCount() > 0;
    // Tabs count from 0 but functions from 1: Star, tab 1, asks for function 2.
    return hasSomeone && Game::Get<FunctionController>().GetFunctionOpen(ClientBuildingType::Follow, tab + 1);
}

void Building_FollowBuilding::OnUpdateInfo(const RetinueUpdateEvent& event) {
    // A first follower can bring up the pages that IsTabShown hides from a player without any.
    if (event.Is(Msg::RListType::AddRetinue)) CheckTabShow();
}

}  // namespace VurHotfixRunTime
