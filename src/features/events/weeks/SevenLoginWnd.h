/*
 * Declares a window of the Tips type that draws one cell for a day and its state at a time.
 */
#pragma once
#include "ui/framework/WindowBase.h"

struct LoginRewardBase;

namespace VurHotfixRunTime {

enum class EClaim;
class WndPlayEffectComponent;

// The week's login gifts, the seventh the largest.
class SevenLoginWnd final : public WindowBase {
public:
    SevenLoginWnd() { SetWindowType(EWindowType::Tips); }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void ShowDay(engine::Node* cell, const ::LoginRewardBase& row, EClaim state);

    // Null until AfterInit adds the component, so ShowDay may run only after that.
    WndPlayEffectComponent* mEffects = nullptr;
};

}  // namespace VurHotfixRunTime
