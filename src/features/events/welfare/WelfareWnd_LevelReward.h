#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// The page of rewards for reaching levels.
class WelfareWnd_LevelReward final : public WindowBase {
protected:
    void AfterInit() override { mLevels.Use(Find("RewardView")); }
    void AfterShow() override;

private:
    void Refresh();

    Rows mLevels;
};

}  // namespace VurHotfixRunTime
