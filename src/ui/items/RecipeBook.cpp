#include "ui/items/RecipeBook.h"

#include "engine/RectTransform.h"
#include "engine/Tween.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Presentation.h"
#include "ui/Window.h"
#include "ui/items/ItemData.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

static constexpr float kSlide = 0.5f;  // seconds in which the book slides in or out

void RecipeBook::AfterInit() {
    mBar = Find("MenuBar");
    mMenus.Use(Find("Content", mBar), Find("Menu", mBar));
    for (const char* way : {"Close", "bgmask"}) RegisterEventClick(way, [this] { SlideOut(); });
}

// Slides the book in, also while it is still on its way out.
void RecipeBook::AfterShow() {
    engine::MoveAnchored(mBar, {0, 0}, kSlide).SetEase(engine::Ease::OutCubic).SetRealTime();
    RefreshMenu();
}

void RecipeBook::BeforeClose() {
    engine::KillTweens(mBar);
    mBar->Rect()->SetAnchoredPosition({mBar->Rect()->Size().x, 0});
}

void RecipeBook::SlideOut() {
    engine::MoveAnchored(mBar, {mBar->Rect()->Size().x, 0}, kSlide).SetRealTime().OnComplete([this] { Close(); });
}

void RecipeBook::RefreshMenu() {
    mMenus.Fill(Recipes(), [this](engine::Node* row, const Recipe& recipe) {
        const auto* product = ItemBaseManager::instance().Find(recipe.product.itemId);
        SetText("Text", product ? product->name : "", row);
        SetActive("New", recipe.isNew, row);
        ShowThing(Find("Item", row), &recipe.product);
        const auto material = [&](size_t place) {
            return place < recipe.materials.size() ? &recipe.materials[place] : nullptr;
        };
        ShowThing(Find("Item (1)", row), material(0));
        ShowThing(Find("Item (2)", row), material(1));
        SetActive("Made", !recipe.materials.empty(), row);
    });
}

// Shows an item in a cell; hides the cell for an item that no table knows.
void RecipeBook::ShowThing(engine::Node* cell, const Thing* thing) {
    const auto* row = thing ? ItemBaseManager::instance().Find(thing->itemId) : nullptr;
    SetActive(cell, row != nullptr);
    if (!row) return;
    const auto* frame = CommonHelper::GetItemImageBase(row->quality);
    SetIcon("Image_Icon", EIconType::Item, row->icon, cell);
    SetPicture("BG", "CommonImage", frame ? frame->bg : "box", cell);
    SetText("Text_Num", thing->count > 1 ? std::to_string(thing->count) : "", cell);
    RegisterEventClick(cell, [cell, id = row->itemId] {
        const auto item = ItemData::Spawn();
        item->Init(id);
        TipsHelper::ShowItemTips(cell, item, OpenBuildingType::Store);
    });
}

}  // namespace VurHotfixRunTime
