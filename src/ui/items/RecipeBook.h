#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// A book of recipes that slides in from the side. Each recipe shows its product and the one or two items it needs, with
// their tips. The view is made from the shared template RecipeBook; a feature's own book lists the recipes:
//
//   class InfiniteWnd_MenuInfo final : public RecipeBook {
//       std::vector<Recipe> Recipes() override { ... }
//   };
class RecipeBook : public WindowBase {
public:
    struct Thing {
        int itemId = 0;
        int count = 1;
    };
    struct Recipe {
        Thing product;
        std::vector<Thing> materials;
        bool isNew = false;
    };

protected:
    virtual std::vector<Recipe> Recipes() = 0;
    void RefreshMenu();

    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void ShowThing(engine::Node* cell, const Thing* thing);
    void SlideOut();

    engine::Node* mBar = nullptr;
    Rows mMenus;
};

}  // namespace VurHotfixRunTime
