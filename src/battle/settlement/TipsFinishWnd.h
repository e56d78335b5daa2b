#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Lets the player sort, in the town, the loot of a run that ended without him. The exit button confirms his choice.
class TipsFinishWnd final : public WindowBase {
protected:
    void AfterInit() override;
};

}  // namespace VurHotfixRunTime
