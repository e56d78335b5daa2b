#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// How the character is, what he can do, and how far the next level is: a page of PackWnd.
class RoleAttriWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void RefreshAttr();
    void RefreshExp();
};

}  // namespace VurHotfixRunTime
