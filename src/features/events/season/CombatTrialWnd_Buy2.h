#pragma once
#include "ui/tips/CardFigure.h"

namespace VurHotfixRunTime {

// The two passes that the season sells for real money, with what each of them brings.
class CombatTrialWnd_Buy2 final : public WindowExtendCreateUnit {
public:
    CombatTrialWnd_Buy2() { SetWindowType(EWindowType::Tips); }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void OnSeason();

    Showcase mPrize;
};

}  // namespace VurHotfixRunTime
