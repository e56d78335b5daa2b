#pragma once
#include "features/equipment/OwnerColumn.h"
#include "features/equipment/smithy/ChosenPieces.h"
#include "features/equipment/smithy/PieceCells.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/items/ItemList.h"
#include "ui/lists/TagTool.h"
#include "ui/shared/WaitButton.h"

struct OrnamentsBase;

namespace VurHotfixRunTime {

namespace EquipWndEvent {
struct OrnamentsIntensify;
}
class OrnamentMaterials;
class WndPlayEffectComponent;

// The smithy's page of ornaments, those that somebody wears and those in the main bag. Feeding an ornament raises its
// level, washing it rolls its attributes anew.
class EquipMentWnd_Ornaments final : public WindowBase {
protected:
    const char* BundleName() const override { return "EquipMentWnd_Ornaments2.0"; }
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    using Item = std::shared_ptr<ItemData>;
    void OnChange() { mIsStale = mAreOwnersStale = true; }
    void BindButtons();

    // ---- Choosing an ornament
    void BeginWith(const Item& ornament);
    void Refresh();
    void ShowWorn();
    void Select(const Item& ornament);
    void ShowTips(ItemBox& box);

    // ---- The chosen ornament
    void ShowOrnament();
    void ShowExperience(int64_t eaten);
    void RefreshByFunction();
    void RefreshIntensifyData();
    void RefreshWashData();
    void MaterialOpenOrClose(bool isOpen);
    bool IsWash() const { return mFunction->GetSelectTagIndex() == 1; }
    const OrnamentsBase* Row() const;

    void OnChangeBtn();
    void OnKeepBtn();
    void OnOrnamentsIntensify(const EquipWndEvent::OrnamentsIntensify& event);
    void OnOrnamentsWash();

    OwnerColumn mOwners;
    PieceCells mWorn;  // by the parts of the body
    ItemList mList;
    ItemBox mTarget;
    CostLine mCost;
    std::optional<TagTool> mFunction;
    OrnamentMaterials* mMaterials = nullptr;
    WaitButton mWait;
    WndPlayEffectComponent* mEffects = nullptr;
    Item mOrnament;
    std::optional<PiecePlace> mPlace;  // where the chosen ornament was last: its record is replaced whenever it changes
    ChosenPieces mChosen;
    bool mIsStale = false, mAreOwnersStale = false;
};

}  // namespace VurHotfixRunTime
