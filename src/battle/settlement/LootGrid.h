#pragma once
#include "battle/settlement/RewardItem.h"
#include "framework/Provided.h"
#include "framework/events/EventListener.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/UIGridTool.h"

namespace VurHotfixRunTime {

// What it asks of the cards that players buy: monthly, weekly, second monthly, for ever.
namespace Features {
inline Provided<bool(int card)> IsCardActive = OrPending("RechargeController::MonthlyCardActivate");
}

// What a run has brought, in every window that closes one (the template "Loot"): the places of the pack and behind them
// what still lies in the carriage. A tap moves a stack to the other side, a held finger shows what it is. Below stand
// the special things, which need no room.
//
//   AddComponent<LootGrid>();                                 // in AfterInit; it follows the window from there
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
    bool mIsStale = false;  // the bags have changed since they were shown
};

}  // namespace VurHotfixRunTime
