#pragma once
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Where a gift code is typed in.
class WelfareWnd_CDKEY final : public WindowBase {
protected:
    void AfterInit() override;

private:
    void OnRedeem();

    int64_t lastTime = 0;  // of the server, when the last one was sent
    SendOnce mRedeeming;   // a code that was accepted would be refused the second time
};

}  // namespace VurHotfixRunTime
