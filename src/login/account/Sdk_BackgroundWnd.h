#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// The picture behind the login from its first moment on. A tap opens the host application's login, if there is one.
class sdk_Background final : public WindowBase {
public:
    const char* BundleName() const override { return "Sdk_BackgroundWnd"; }
    void InitData(bool isHostsLogin) { mIsHostsLogin = isHostsLogin; }

protected:
    void AfterInit() override;
    void AfterShow() override { SetActive("Hint", mIsHostsLogin); }

private:
    bool mIsHostsLogin = true;
};

}  // namespace VurHotfixRunTime
