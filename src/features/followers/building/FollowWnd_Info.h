#pragma once
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// Shows a follower whom the player has: his figure, and pages with his attributes, his equipment and his story, each
// registered in its own file.
class FollowWnd_Info final : public TabWindowBase {
protected:
    void AfterInit() override { SetTabRoot(Find("Tab")); }
    void InitSubWindow() override;
    void AfterShow() override;
};

}  // namespace VurHotfixRunTime
