#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

class WndPlayEffectComponent;

// The page of free meals: three a day, each served at its hours.
class WelfareWnd_Supply final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void RefreshInfo();
    void ShowMeal(engine::Node* place, int meal);

    WaitButton mWait;
    WndPlayEffectComponent* mEffects = nullptr;
};

}  // namespace VurHotfixRunTime
