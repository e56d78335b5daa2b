#pragma once
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// A follower of the player: his figure, and the pages on him, which their features add: what he can do, what he wears,
// who he is.
class FollowWnd_Info final : public TabWindowBase {
protected:
    void AfterInit() override { SetTabRoot(Find("Tab")); }
    void InitSubWindow() override;
    void AfterShow() override;
};

}  // namespace VurHotfixRunTime
