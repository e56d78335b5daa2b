#include "login/account/Sdk_BackgroundWnd.h"

#include "login/ProcedureLogin.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<sdk_Background, WindowBase>();

void sdk_Background::AfterInit() {
    RegisterEventClick(gameObject(), [this] {
        if (mIsHostsLogin) ProcedureLogin::ShowSdkLogin();
    });
}

}  // namespace VurHotfixRunTime
