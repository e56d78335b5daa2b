#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

class WndPlayEffectComponent;

// The rewards for today's time online, along a bar; all that wait are taken together in its middle.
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
