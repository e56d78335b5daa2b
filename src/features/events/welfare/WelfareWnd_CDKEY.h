#pragma once
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// The page where the player types in a gift code.
class WelfareWnd_CDKEY final : public WindowBase {
protected:
    void AfterInit() override;

private:
    void OnRedeem();

    int64_t lastTime = 0;  // server time when the last code was sent
    SendOnce mRedeeming;   // ignores a second press: a code sent twice would be refused
};

}  // namespace VurHotfixRunTime
