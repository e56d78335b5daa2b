#include "features/home/tavern/CookChildWnd_MenuInfo.h"

#include "features/home/tavern/TavernController.h"
#include "features/home/tavern/TavernWndEvent.h"
#include "tables/catalogue/Home.h"
#include "tables/catalogue/Tasks.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<CookChildWnd_MenuInfo, WindowBase>();

TavernController& Tavern() { return Game::Get<TavernController>(); }

}  // namespace

std::vector<RecipeBook::Recipe> CookChildWnd_MenuInfo::Recipes() {
    std::vector<Recipe> recipes;
    for (const int id : Tavern().MenuIDs()) {
        const auto* menu = MenuBaseManager::instance().FindOrLog(id);
        if (!menu) continue;
        Recipe recipe{.product = {menu->food.ID}, .isNew = Tavern().NewMenuMatching(id)};
        for (const int material : {menu->FoodMaterial, menu->FoodMaterial2})
            if (material > 0) recipe.materials.push_back({material});
        recipes.push_back(std::move(recipe));
    }
    Tavern().ClearNewMenuID();
    return recipes;
}

void CookChildWnd_MenuInfo::AfterShow() {
    Listen<TavernWndEvent::RestaurantCookIdEvent>(&CookChildWnd_MenuInfo::RefreshMenu);
    RecipeBook::AfterShow();
}

}  // namespace VurHotfixRunTime
