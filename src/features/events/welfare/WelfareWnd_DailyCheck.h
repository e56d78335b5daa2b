#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

struct SignBase;

namespace VurHotfixRunTime {

class WndPlayEffectComponent;

// The month day by day: what was taken, what waits, what comes.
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
