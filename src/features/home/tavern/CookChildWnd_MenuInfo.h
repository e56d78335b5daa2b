#pragma once
#include "ui/items/RecipeBook.h"

namespace VurHotfixRunTime {

// Lists the recipes that the player knows.
class CookChildWnd_MenuInfo final : public RecipeBook {
protected:
    std::vector<Recipe> Recipes() override;
    void AfterShow() override;
};

}  // namespace VurHotfixRunTime
