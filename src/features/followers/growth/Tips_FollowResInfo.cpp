/*
 * Shows the attributes that InitData received in the node Res, leaves that node untouched if there
 * are none, and closes at a touch on Close.
 */
#include "features/followers/growth/Tips_FollowResInfo.h"

#include "protocol/Units.h"
#include "ui/Window.h"
#include "ui/people/UnitAttributes.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<Tips_FollowResInfo, WindowBase>();

void Tips_FollowResInfo::AfterInit() {
    RegisterEventClick("Close", [this] { Close(); });
}

void Tips_FollowResInfo::AfterShow() {
    if (mUnitAttr) ShowUnitAttributes(Find("Res"), *mUnitAttr);
}

}  // namespace VurHotfixRunTime
