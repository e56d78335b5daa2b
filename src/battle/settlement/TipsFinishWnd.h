#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Lets the player sort in the town what a run that ended without him has left. Only the button settles it.
class TipsFinishWnd final : public WindowBase {
protected:
    void AfterInit() override;
};

}  // namespace VurHotfixRunTime
