#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// What is seen behind the login of the host application. A tap opens that again.
class sdk_Background final : public WindowBase {
public:
    const char* BundleName() const override { return "Sdk_BackgroundWnd"; }

protected:
    void AfterInit() override;
};

}  // namespace VurHotfixRunTime
