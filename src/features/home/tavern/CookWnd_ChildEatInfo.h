#pragma once
#include "features/home/tavern/TavernPage.h"
#include "ui/items/ItemList.h"
#include "ui/items/Picks.h"
#include "ui/lists/Rows.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

// Lets the player eat: dishes that the tavern sells, or food out of his bag, portion by portion.
class CookWnd_ChildEatInfo final : public TavernPage {
public:
    const char* BundleName() const override { return "CookChildWnd_EatInfo"; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    static constexpr int kFull = 100;
    void Refresh();
    void RefreshFood();
    void RefreshMenu();
    void OnMenu(int dish);
    void OnFood(const std::shared_ptr<ItemData>& food);
    void OnEat();
    void ShowPlan();
    int PlannedSatiation() const;  // the player's satiation after eating all picked food

    ItemList mFood;
    Picks mPicks;
    Rows mMenus;
    WaitButton mWait;
};

}  // namespace VurHotfixRunTime
