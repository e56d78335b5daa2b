/*
 * Declares a window of the Tips type whose only state of its own is the button that the claim goes
 * through.
 */
#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

// Shows only today's login gift.
class DailynLoginWnd final : public WindowBase {
public:
    DailynLoginWnd() { SetWindowType(EWindowType::Tips); }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    WaitButton mTaking;
};

}  // namespace VurHotfixRunTime
