#pragma once
#include "rules/Recipe.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CountPicker.h"
#include "ui/items/ItemList.h"
#include "ui/pictures/WndPlayEffectComponent.h"

namespace VurHotfixRunTime {

namespace TavernWndEvent {
struct RestaurantCookIdEvent;
}

// Makes a dish out of one or two materials. The dish stays unknown until it has been cooked once.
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
    void ShowPreview(int cookNum);
    void ShowDish(int cookNum);
    int MostCooks() const;
    bool IsCooking() const;
    void OnCook();
    void OnCookTeam();
    void OnCooked();
    void OnMenuUpdate(const TavernWndEvent::RestaurantCookIdEvent& event);

    ItemList mLoopBagView;
    CountPicker mCookNum;
    std::vector<int> mMaterials;  // ids of materials, in the order in which they were put in
    Recipe mRecipe;
    bool mIsServing = false, mIsAddNewMenu = false;
    WndPlayEffectComponent* mEffects = nullptr;
};

}  // namespace VurHotfixRunTime
