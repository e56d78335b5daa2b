#pragma once
#include "features/equipment/OwnerColumn.h"
#include "features/equipment/smithy/ChosenPieces.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/items/ItemList.h"
#include "ui/lists/TagTool.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

class WndPlayEffectComponent;

// The smithy's page where a piece is reset, with part of its materials back, or gets one socket more.
class EquipMentWnd_Recast final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    using Item = std::shared_ptr<ItemData>;
    void OnChange() { mIsStale = true; }
    void Refresh();
    void Choose(const Item& piece);
    void ShowPiece();
    void ShowReturned();
    void OnRecast();
    void OnRspBagEquipWash();
    bool IsReset() const { return mType->GetSelectTagIndex() == 0; }

    OwnerColumn mOwners;
    ItemList mList;
    ItemBox mBigCell;
    ItemBoxes mReturned;
    CostLine mCost;
    std::optional<TagTool> mType;
    WaitButton mWait;
    WndPlayEffectComponent* mEffects = nullptr;
    Item mPiece;
    Item mRecast;              // the piece whose recast has no answer yet
    bool mIsEffectOn = false;  // true while the effect of a recast plays; its end sends the request
    ChosenPieces mChosen;
    int mMaterial = 0;
    bool mIsStale = false;
};

}  // namespace VurHotfixRunTime
