#pragma once
#include "features/inventory/BagController.h"
#include "features/inventory/DressBest.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemList.h"
#include "ui/items/Picks.h"
#include "ui/lists/TagTool.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

namespace BagWndEvent {
struct BagUpdateData;
}

// The page of the main bag: shows items in five tabs, sells many at once, sorts the bag, buys cells, and puts on the
// best equipment with one touch.
class PackWareHouseWnd final : public WindowBase {
public:
    enum class PackType { Food = 0, All = 1 };
    // Shows all items, or only food, which a touch puts into the pack for a run.
    void SetPackType(PackType type);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    using Items = std::vector<std::shared_ptr<ItemData>>;
    void ChangeTab(BagItemSortType tab);
    void RefreshUI(bool fromTop = false);
    Items ItemsOf(BagItemSortType tab) const;
    void SortEquipment();
    void OnItem(ItemBox& box);
    static void ShowTips(ItemBox& box);

    void OnBagUpdate(const BagWndEvent::BagUpdateData& event);
    void OnGems();
    void ArrangeBag();
    void Redraw() { mIsStale = true; }

    void Sell(bool on);
    void OutToSellType() { Sell(false); }
    void OnSelectQuality(int quality, bool on);
    void CountSellMoney();
    void OnSureSellBtn();
    void SendSale();

    void WearBest();

    std::optional<TagTool> mTags;
    ItemList mBag;
    Picks mPicks;
    QualityChecks mQualities;
    WaitButton mSelling;
    PackType mType = PackType::All;
    BagItemSortType mTab = BagItemSortType::all;
    bool mIsSelling = false;
    bool mIsStale = false;  // the page is redrawn with the next frame, once for all changes
    bool isEquipQualitySort = true;
    Dressing mDressing;
};

}  // namespace VurHotfixRunTime
