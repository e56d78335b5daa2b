#pragma once
#include "ui/framework/TabWindowBase.h"
#include "ui/items/ItemList.h"
#include "ui/items/RecipeBook.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

struct ItemSysPackUpdateEvent;

// The treasure hunters' workshop, a page of the buildings' window: one tab starts a map's run, one mixes maps. Both
// show only the qualities chosen at the top.
class InfiniteWnd final : public TabWindowBase {
public:
    const char* BundleName() const override { return "Building_InfiniteWnd"; }

protected:
    void AfterInit() override;
    void InitSubWindow() override { AddPages(Find("Info")); }
    void AfterShow() override;

private:
    void RefreshBagNum();
};

// Lets the player choose one of his maps, and starts its run.
class InfiniteWnd_TreasureMap final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    using Item = ItemList::Item;
    void OnPackUpdate(const ItemSysPackUpdateEvent& event);
    void RefreshBagView();
    void Choose(const Item& map);
    void OnGo();

    ItemList mMaps;
    ItemBox mAddItem;
    Item mMap;
    WaitButton mWait;
};

// Shows the recipes: what can be mixed, and from what.
class InfiniteWnd_MenuInfo final : public RecipeBook {
protected:
    std::vector<Recipe> Recipes() override;
};

}  // namespace VurHotfixRunTime
