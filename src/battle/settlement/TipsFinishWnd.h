#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// In the town: a run that ended without its player left loot to be sorted. Only the button settles it.
class TipsFinishWnd final : public WindowBase {
protected:
    void AfterInit() override;
};

}  // namespace VurHotfixRunTime
