#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Lets the player sort, in the town, the loot of a run that ended without him. Only the window's button settles it.
class TipsFinishWnd final : public WindowBase {
protected:
    void AfterInit() override;
};

}  // namespace VurHotfixRunTime
