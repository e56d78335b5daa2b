#include "rules/Recipe.h"

#include "tables/catalogue/Home.h"

namespace VurHotfixRunTime {

Recipe Recipe::Of(std::vector<int> materials) {
    std::erase(materials, 0);
    if (materials.empty()) return {};
    std::ranges::sort(materials);
    materials.resize(2);
    const auto& recipes = CookBaseManager::instance();
    Recipe recipe{recipes.Find(materials[0], materials[1]), materials};
    const CookBase* alone = materials[0] == materials[1] ? recipes.Find(materials[0], 0) : nullptr;
    if (alone && (!recipe.row || recipe.row->food.ID == alone->food.ID)) {
        recipe.row = alone;
        recipe.isDouble = true;
    }
    if (!recipe.row) recipe.row = recipes.Find(0, 0);
    return recipe;
}

}  // namespace VurHotfixRunTime
