#pragma once
#include "features/home/tavern/Recipe.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CountPicker.h"
#include "ui/items/ItemList.h"
#include "ui/items/RecipeBook.h"
#include "ui/lists/Rows.h"
#include "ui/pictures/WndPlayEffectComponent.h"

namespace VurHotfixRunTime {

namespace TavernWndEvent {
struct CookEvent;
}

// The tavern's kitchen: food that costs nothing every few hours, and the hearth.
class RestaurantWnd_Cook final : public WindowBase {
protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;

private:
    void FoodAwardUI();
};

// The hearth: one or two materials make a dish, which is a surprise until it has been cooked once.
class CookWnd_ChildCookInfo final : public WindowBase {
public:
    const char* BundleName() const override { return "CookChildWnd_CookInfo"; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void RefreshBag();
    void PutIn(const ItemData& food);
    void TakeOut(int place);
    void Clear();
    void Change();
    void ChangeTalkInfo();
    void RefreshCookItem();
    void ShowDish(int cookNum);
    int MostCooks() const;
    void OnCook();
    void OnCookTeam(const TavernWndEvent::CookEvent& event);
    void OnCooked();
    void OnMenuUpdate();

    ItemList mLoopBagView;
    CountPicker mCookNum;
    std::vector<int> mMaterials;  // as they were put in
    Recipe mRecipe;
    bool mIsCooking = false, mIsAddNewMenu = false;
    WndPlayEffectComponent* mEffects = nullptr;
};

// The recipes that the player knows.
class CookChildWnd_MenuInfo final : public RecipeBook {
protected:
    std::vector<Recipe> Recipes() override;
    void AfterShow() override;
};

}  // namespace VurHotfixRunTime
