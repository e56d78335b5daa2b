#include "features/shops/recharge/RechargeWnd.h"

#include "ui/Window.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<RechargeWnd, WindowBase>();
static const HubButton sButton{{.name = "Recharge", .press = [] { OpenWindow("RechargeWnd"); }}};

void RechargeWnd::AfterInit() {
    SetTabRoot(Find("Tag"));
    RegisterEventClick("Button_Close", [this] { Close(); });
}

// Leaves an activity's page when the activity ends.
void RechargeWnd::UpdateOneSecond(float) {
    CheckTabShow();
    if (!IsTabOpen(CurrentTabIndex())) TabIndex(0);
}

}  // namespace VurHotfixRunTime
