#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// A page of the bag: how the player is, what he can do in a fight and how far the next level is.
class RoleAttriWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void RefreshAttr();
    void ShowExperience();
};

}  // namespace VurHotfixRunTime
