// The pages of a follower's growth, to look at without a server.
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

// Each stands in the followers' building.
template <class Page>
struct SamplePage {
    explicit SamplePage(int tab) {
        AddSampleWindow(typeid(Page), [tab] {
            Game::Get<RetinueController>().SetShowRetinue(2005);
            return OpenWindow("BuildingWnd", 8, tab);
        });
    }
};
const SamplePage<FollowWnd_Attri> sAttributes{0};
const SamplePage<FollowWnd_Star> sStars{1};
const SamplePage<FollowWnd_Skill> sSkills{3};
const SamplePage<FollowWnd_Character> sTraits{4};

const SampleWindow<Tips_FollowResInfo> sResistances{[] {
    auto attributes = std::make_shared<Msg::UnitAttr>();
    attributes->StunResist = 1200;
    attributes->BleedResist = 800;
    attributes->IllResist = 500;
    Game::WindowsMgr().ShowWindow<Tips_FollowResInfo>(std::shared_ptr<const Msg::UnitAttr>(attributes));
}};

}  // namespace

}  // namespace VurHotfixRunTime
