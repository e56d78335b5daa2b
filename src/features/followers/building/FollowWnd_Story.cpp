#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/building/SampleFollower.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"

namespace VurHotfixRunTime {

// The page with the shown follower's story.
class FollowWnd_Story final : public WindowBase {
protected:
    void AfterShow() override {
        Listen<RetinueEvent::ClickRetinueCompoundEvent>(&FollowWnd_Story::RefreshRetinueInfo);
        RefreshRetinueInfo();
    }

private:
    void RefreshRetinueInfo() {
        const RetinueInfo* follower = Game::Get<RetinueController>().ShowRetinueInfo();
        const ::UnitBase* row = follower ? follower->mUnitBase : nullptr;
        SetText("TitleText", row ? row->Name : "");
        SetText("StoryText", row ? row->Introduce : "");
        Find<engine::ScrollView>("Story")->ScrollToTop();
    }
};

static const auto sType = Describe<FollowWnd_Story, WindowBase>();
static const TabPage sPage{"FollowWnd_Story", "FollowWnd_Info", 2};
static const SampleWindow<FollowWnd_Story> sSample{[] { return ShowSampleFollower(2); }};

}  // namespace VurHotfixRunTime
