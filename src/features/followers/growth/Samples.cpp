// Samples of the pages of a follower's growth.
#include "features/followers/RetinueController.h"
#include "features/followers/growth/FollowWnd_Attri.h"
#include "features/followers/growth/FollowWnd_Character.h"
#include "features/followers/growth/FollowWnd_Skill.h"
#include "features/followers/growth/FollowWnd_Star.h"
#include "features/followers/growth/Tips_FollowResInfo.h"
#include "protocol/Units.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

// The follower is chosen first, because OpenWindow is only told the tab and not whom the page is
// to show. `tab` is 0 for the attributes, 1 for the stars, 3 for the skills and 4 for the traits.
WindowBase* OpenPage(int tab) {
    Game::Get<RetinueController>().SetShowRetinue(2005);
    return OpenWindow("BuildingWnd", 8, tab);
}
const SampleWindow<FollowWnd_Attri> sAttributes{[] { return OpenPage(0); }};
const SampleWindow<FollowWnd_Star> sStars{[] { return OpenPage(1); }};
const SampleWindow<FollowWnd_Skill> sSkills{[] { return OpenPage(3); }};
const SampleWindow<FollowWnd_Character> sTraits{[] { return OpenPage(4); }};

// Makes its own attributes, so this sample needs no follower. They are filled while still
// changeable and then handed over as a pointer to const, the type that InitData takes.
const SampleWindow<Tips_FollowResInfo> sResistances{[] {
    auto attributes = std::make_shared<Msg::UnitAttr>();
    attributes->StunResist = 1200;
    attributes->BleedResist = 800;
    attributes->IllResist = 500;
    Game::WindowsMgr().ShowWindow<Tips_FollowResInfo>(std::shared_ptr<const Msg::UnitAttr>(attributes));
}};

}  // namespace

}  // namespace VurHotfixRunTime
