#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// The tavern's kitchen: gives free food every few hours, and lets the player cook.
class RestaurantWnd_Cook final : public WindowBase {
protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;

private:
    void FoodAwardUI();
};

}  // namespace VurHotfixRunTime
