#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

class WndPlayEffectComponent;

// The page of rewards for today's time online, along a bar. The button in the bar's middle takes all that are ready.
class WelfareWnd_OnlineReward final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void UpdateOneSecond(float time) override;

private:
    void RefrehReward();

    WndPlayEffectComponent* mEffects = nullptr;
    WaitButton mTakeAll;
};

}  // namespace VurHotfixRunTime
