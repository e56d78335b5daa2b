// The followers' building's pages, to look at without a server.
#include "features/followers/RetinueController.h"
#include "features/followers/building/Building_FollowBuilding.h"
#include "features/followers/building/FollowBuilding_Illustration.h"
#include "features/followers/building/FollowWnd_Info.h"
#include "features/followers/building/FollowWnd_Inherit.h"
#include "features/followers/building/FollowWnd_WeaponForge.h"
#include "features/followers/building/FollowerBreakTips.h"
#include "tables/Codes.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

// A page stands in its building, on one of the followers.
template <class Page>
struct SamplePage {
    SamplePage(int tab, int unitId) {
        AddSampleWindow(typeid(Page), [tab, unitId] {
            Game::Get<RetinueController>().SetShowRetinue(unitId);
            return OpenWindow("BuildingWnd", static_cast<int>(ClientBuildingType::Follow), tab);
        });
    }
};
using enum Building_FollowBuilding::Tab;
const SamplePage<Building_FollowBuilding> sBuilding{Illustration, 2003};
const SamplePage<FollowWnd_Info> sInfo{Illustration, 2005};
const SamplePage<FollowBuilding_Illustration> sBook{Illustration, 2008};

const SamplePage<FollowWnd_WeaponForge> sWeapon{Weapon, 2003};
const SamplePage<FollowWnd_Inherit> sInherit{Inherit, 2001};

const SampleWindow<FollowerBreakTips> sBreak{int64_t{2101}};

}  // namespace

}  // namespace VurHotfixRunTime
