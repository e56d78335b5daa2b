#pragma once
#include "features/character/EquipStatsHold.h"
#include "features/equipment/OwnerColumn.h"
#include "features/equipment/WornEquip.h"
#include "features/equipment/smithy/ChosenPieces.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/items/ItemList.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

namespace EquipWndEvent {
struct EquipIntensify;
}
class WndPlayEffectComponent;

// The smithy's first page: raises a piece of the bags by one level, or one that the player or a follower wears. For a
// worn piece the list shows what else could be worn in its place.
class EquipMentForgingWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "EquipMentWnd_Forging"; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    using Item = std::shared_ptr<ItemData>;
    void OnChange() { mIsStale = mAreOwnersStale = true; }
    void BeginWith(const Item& piece);
    void Refresh();
    void ShowBag();
    void ShowWorn();
    void Choose(const Item& piece);
    void ShowCandidate(ItemBox& box);
    void ShowPiece();
    void ShowAttributes(bool isHighest);
    void OnIntensifyBtn();
    void Strengthen();
    void OnIntensify(const EquipWndEvent::EquipIntensify& event);
    bool IsBag() const { return mOwners.Owner() == EquipOwner::kBag; }

    OwnerColumn mOwners;
    WornEquip mWorn;
    ItemList mList;
    ItemBox mBigCell;
    Rows mLines;
    CostLine mCopper, mMaterial;
    WaitButton mWait;
    std::shared_ptr<EquipStatsHold> mHold;  // delays showing the new fight value until the reply's effect is over
    WndPlayEffectComponent* mEffects = nullptr;

    Item mPiece;                       // the chosen piece
    std::optional<PiecePlace> mPlace;  // the place of mPiece, which is found there again after a change
    ChosenPieces mChosen;
    bool mIsStale = false;  // the pieces shown are out of date: one of the next frames draws them anew
    bool mAreOwnersStale = false;
};

}  // namespace VurHotfixRunTime
