#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// What is seen behind the login from its first moment on. Where the host application has one, a tap opens that again.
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
