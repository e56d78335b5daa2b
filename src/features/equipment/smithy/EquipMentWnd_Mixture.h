#pragma once
#include "features/equipment/smithy/ChosenPieces.h"
#include "features/equipment/smithy/PieceCells.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemList.h"
#include "ui/lists/TagTool.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

namespace BagWndEvent {
struct EquipMixture;
}

// The smithy's page where pieces of one quality become a new piece; each tab lists one quality, from 0.
class EquipMentWnd_Mixture final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    using Item = std::shared_ptr<ItemData>;
    void OnChange() { mIsStale = true; }
    void ShowTab(int quality);
    void RefreshEquipView();
    void ShowProduct(Item product);
    void Touch(const Item& piece);
    void PutIn(const Item& piece);
    void OnMix();
    void OnMixture(const BagWndEvent::EquipMixture& event);

    std::optional<TagTool> mTabs;
    ItemList mList;
    PieceCells mMaterials;
    ChosenPieces mChosen;
    ItemBox mProduct;
    WaitButton mWait;
    bool mIsStale = false;
};

}  // namespace VurHotfixRunTime
