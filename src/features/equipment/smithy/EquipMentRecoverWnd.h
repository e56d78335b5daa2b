#pragma once
#include "features/equipment/smithy/ChosenPieces.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/items/ItemList.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

class WndPlayEffectComponent;

// The smithy's page where a piece loses its strengthening, and part of what it has cost comes back.
class EquipMentRecoverWnd final : public WindowBase {
protected:
    const char* BundleName() const override { return "EquipMentWnd_Recover"; }
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    using Item = std::shared_ptr<ItemData>;
    void OnChange() { mIsStale = true; }
    void RefreshEquipBar();
    void Choose(const Item& piece);
    void RefreshSelectInfo();
    void OnRecycling();
    void FixRecycling(const ItemData& piece);
    void EquipRecycleCallBack();

    ItemList mList;
    ItemBox mBigCell;
    ItemBoxes mReturned;
    CostLine mCost;
    WaitButton mWait;
    WndPlayEffectComponent* mEffects = nullptr;
    Item mPiece;
    std::optional<PiecePlace> mPlace;  // the place of mPiece, which is found there again after a change
    ChosenPieces mChosen;
    std::string mRecovered;  // the name of the piece that the server works on
    bool mIsStale = false;
};

}  // namespace VurHotfixRunTime
