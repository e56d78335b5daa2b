#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

// Today's login gift alone.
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
