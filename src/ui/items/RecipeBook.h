#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// A book of recipes that slides in from the side: what comes out, and the one or two things it is made of, each with
// its tip. It fills a template made from the shared one, RecipeBook; a feature's own book says what stands in it:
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
