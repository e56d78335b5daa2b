#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/HoldToFeed.h"
#include "ui/items/ItemList.h"
#include "ui/items/Picks.h"
#include "ui/lists/TagTool.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

namespace EquipWndEvent {
struct OrnamentsIntensify;
}

// A panel beside an ornament with what it can be fed: items, one after the other while the finger stays down, and
// pieces of equipment, which are picked first and then fed together.
class OrnamentMaterials final : public WindowBase {
public:
    using Item = std::shared_ptr<ItemData>;
    void OnPick(std::function<void(int64_t experience)> picked) { mPicked = std::move(picked); }
    // Sets the ornament that is fed, and drops the picks.
    void SetOrnament(const Item& ornament);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void RefreshMaterials();
    void ShowItems();
    void ShowEquips();
    bool CheckFood(const ItemData& piece) const;  // if not, tells the player why
    void OnSelectQuality(int quality, bool on);
    void OnIntensify();
    void EatPicked();
    bool EatItem(const ItemData& item);
    void OnOrnamentsIntensify(const EquipWndEvent::OrnamentsIntensify& event);

    Item mOrnament;
    std::optional<TagTool> mTabs;
    ItemList mItems, mEquips;
    std::map<ItemBox*, std::unique_ptr<HoldToFeed>> mFeeding;  // by the items' cells
    Picks mPicks;
    QualityChecks mQualities;
    WaitButton mWait;
    std::function<void(int64_t experience)> mPicked;
};

}  // namespace VurHotfixRunTime
