// Samples of the pages of the followers' building.
#include "features/followers/RetinueController.h"
#include "features/followers/building/Building_FollowBuilding.h"
#include "features/followers/building/FollowBuilding_Illustration.h"
#include "features/followers/building/FollowWnd_Info.h"
#include "features/followers/building/FollowWnd_Inherit.h"
#include "features/followers/building/FollowWnd_WeaponForge.h"
#include "features/followers/building/FollowerBreakTips.h"
#include "features/followers/building/SampleFollower.h"
#include "tables/Codes.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

WindowBase* OpenPage(int tab, int unitId) {
    Game::Get<RetinueController>().SetShowRetinue(unitId);
    return OpenWindow("BuildingWnd", static_cast<int>(ClientBuildingType::Follow), tab);
}
using enum Building_FollowBuilding::Tab;
const SampleWindow<Building_FollowBuilding> sBuilding{[] { return OpenPage(Illustration, 2003); }};
const SampleWindow<FollowWnd_Info> sInfo{[] { return OpenPage(Illustration, 2005); }};
const SampleWindow<FollowBuilding_Illustration> sBook{[] { return OpenPage(Illustration, 2008); }};

const SampleWindow<FollowWnd_WeaponForge> sWeapon{[] { return OpenPage(Weapon, 2003); }};
const SampleWindow<FollowWnd_Inherit> sInherit{[] { return OpenPage(Inherit, 2001); }};

const SampleWindow<FollowerBreakTips> sBreak{int64_t{2101}};

}  // namespace

// Opens the page, after each window around it has loaded.
WindowBase* ShowSampleFollower(int tab) {
    return WhenShown(OpenPage(Illustration, 2005), [tab](WindowBase& town) {
        WhenShown(town.GetChildWindow<Building_FollowBuilding>(), [tab](WindowBase& building) {
            WhenShown(building.GetChildWindow<FollowBuilding_Illustration>(), [tab](WindowBase& book) {
                auto* info = book.GetChildWindow<FollowWnd_Info>();
                WhenShown(info, [info, tab](WindowBase&) { info->TabIndex(tab); });
            });
        });
    });
}

}  // namespace VurHotfixRunTime
