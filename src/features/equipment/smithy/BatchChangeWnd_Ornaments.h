#pragma once
#include "features/equipment/smithy/ChosenPieces.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/items/ItemList.h"
#include "ui/lists/Rows.h"
#include "ui/shared/WaitButton.h"

namespace Msg {
struct L2C_OrnamentBatchWash;
}

namespace VurHotfixRunTime {

namespace EquipWndEvent {
struct OrnamentBatchWash;
}
class WndPlayEffectComponent;

// Washes an ornament several times at once: the player takes one of the results, or none. Lines that he has locked
// stay, for a higher price.
class BatchChangeWnd_Ornaments final : public WindowBase {
public:
    // Sets which ornament is chosen first, and whose ornaments are listed before those of the main bag.
    void InitData(const PiecePlace& ornament, int64_t owner);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    using Item = std::shared_ptr<ItemData>;
    void OnChange() { mIsStale = true; }
    void RefreshOrnamentsList();
    void Choose(const Item& ornament);
    void ShowOrnament();
    bool AskUnlessKnown();  // whether the ornament's results and locks are known; if not, asks the server for them
    std::vector<bool> Locks() const;
    void ShowLocks();
    void NewAtrriList();

    void OnBatchChange();
    void OnReplace();
    void OnLockBtn(int line);
    void OnOrnamentBatchWash(const EquipWndEvent::OrnamentBatchWash& event);
    engine::Task<> ShowResults();

    ItemList mList;
    ItemBox mChosenCell;
    Rows mResults;
    CostLine mCost;
    WaitButton mWait;
    WndPlayEffectComponent* mEffects = nullptr;
    int64_t mOwner = EquipOwner::kPlayer;
    std::optional<PiecePlace> mPlace;
    Item mOrnament;
    ChosenPieces mChosen;
    std::shared_ptr<const Msg::L2C_OrnamentBatchWash> m_Data;  // results and locks of the chosen ornament
    int mPrice = 0;
    bool mIsStale = false;
    engine::TaskScope mShowing;  // shows new results
};

}  // namespace VurHotfixRunTime
