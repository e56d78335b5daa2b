#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

struct SignBase;

namespace VurHotfixRunTime {

class WndPlayEffectComponent;

// The page of daily sign-ins: each day of the month with its reward.
class WelfareWnd_DailyCheck final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void RefreshInfo();
    void ShowDay(engine::Node* cell, const ::SignBase& row);

    Rows mDays;
    WndPlayEffectComponent* mEffects = nullptr;
};

}  // namespace VurHotfixRunTime
