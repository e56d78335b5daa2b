#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// A page of the bag: the player's state, his attributes, and the experience on the way to the next level.
class RoleAttriWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void RefreshAttr();
    void ShowExperience();
};

}  // namespace VurHotfixRunTime
