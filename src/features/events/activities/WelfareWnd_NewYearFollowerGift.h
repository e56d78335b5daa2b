#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// The page of the login activity: the reward for each number of days.
class WelfareWnd_NewYearFollowerGift final : public WindowBase {
protected:
    void AfterInit() override { mDays.Use(Find("GiftView")); }
    void AfterShow() override;

private:
    void Refresh();

    Rows mDays;
};

}  // namespace VurHotfixRunTime
