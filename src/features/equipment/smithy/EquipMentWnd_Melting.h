#pragma once
#include "features/equipment/smithy/ChosenPieces.h"
#include "features/equipment/smithy/PieceCells.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemList.h"
#include "ui/lists/TagTool.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

class WndPlayEffectComponent;

// The smithy's page where one piece for each part of the body melts into material. The lowest quality decides how much.
class EquipMentWnd_Melting final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    using Item = std::shared_ptr<ItemData>;
    void OnChange() { mIsStale = true; }
    void Refresh();
    void ShowTab(int tab);  // 0: all pieces, else those for this part
    void CalculationNum();
    void SelectEquip(const Item& piece);
    void ClickEquipSlot(int part);
    void OnAdd();
    void OnFusionBtn();
    void OnMelting();

    std::optional<TagTool> mTabs;
    ItemList mList;
    PieceCells mMaterials;
    ChosenPieces mChosen;
    WaitButton mWait;
    WndPlayEffectComponent* mEffects = nullptr;
    bool mIsStale = false;
};

}  // namespace VurHotfixRunTime
