#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Today's login gift alone.
class DailynLoginWnd final : public WindowBase {
public:
    DailynLoginWnd() { SetWindowType(EWindowType::Tips); }

protected:
    void AfterInit() override;
    void AfterShow() override;
};

}  // namespace VurHotfixRunTime
