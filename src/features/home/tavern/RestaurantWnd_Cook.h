#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// The tavern's kitchen: food that costs nothing every few hours, and the hearth.
class RestaurantWnd_Cook final : public WindowBase {
protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;

private:
    void FoodAwardUI();
};

}  // namespace VurHotfixRunTime
