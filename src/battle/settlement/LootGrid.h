#pragma once
#include "battle/settlement/RewardItem.h"
#include "framework/Provided.h"
#include "framework/events/EventListener.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/UIGridTool.h"

namespace VurHotfixRunTime {

// Tells whether a card that players buy is active: 0 monthly, 1 weekly, 2 second monthly, 3 for ever.
namespace Features {
inline Provided<bool(int card)> IsCardActive = OrPending("RechargeController::MonthlyCardActivate");
}

// Shows the loot of a run in each window that ends one (the template "Loot"): first the places of the pack, then the
// stacks that are still in the carriage. A tap moves a stack between pack and carriage; a held finger describes it.
// Special items, which need no room, are listed below.
//
//   AddComponent<LootGrid>();                                 // in AfterInit; it then opens and closes with the window
class LootGrid final : public WndComponentBase, public VurHotfixFramework::EventListener {
public:
    void Init();

    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    void OnAutoSelect();
    void OnBag() { mIsStale = true; }
    void RefreshUI();
    void SpeciaReward();
    RewardItem& Cell(int index);
    void OnClickMove(const RewardItem& cell);

    UIGridTool mBagElemTool2;
    std::vector<std::unique_ptr<RewardItem>> mRewardItems;
    ItemBoxes mSpeciaReward;
    bool mIsStale = false;  // true: the bags have changed since they were shown
};

}  // namespace VurHotfixRunTime
