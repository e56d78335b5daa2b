#include "features/followers/building/FollowWnd_Info.h"

#include "features/followers/building/FollowWnd_Role.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FollowWnd_Info, WindowBase>();

void FollowWnd_Info::InitSubWindow() {
    CreateChildWindow<FollowWnd_Role>(Find("Role"));
    AddPages(Find("Info"));
}

void FollowWnd_Info::AfterShow() {
    GetChildWindow<FollowWnd_Role>()->Show();
    TabWindowBase::AfterShow();
}

}  // namespace VurHotfixRunTime
