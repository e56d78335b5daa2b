#include "features/shops/recharge/RechargeWnd.h"

#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<RechargeWnd, WindowBase>();

void RechargeWnd::AfterInit() {
    SetTabRoot(Find("Tag"));
    RegisterEventClick("Button_Close", [this] { Close(); });
}

// What an activity sells goes with it.
void RechargeWnd::UpdateOneSecond(float) {
    CheckTabShow();
    if (!IsTabOpen(CurrentTabIndex())) TabIndex(0);
}

}  // namespace VurHotfixRunTime
