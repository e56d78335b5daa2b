#pragma once
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CountPicker.h"
#include "ui/items/ItemBox.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

struct SeasonPassLvUpCostEvent;

// Buys levels of the season. The price is requested once the player has not changed his choice for a moment.
class CombatTrialWnd_Buy1 final : public WindowBase {
public:
    CombatTrialWnd_Buy1() { SetWindowType(EWindowType::Tips); }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    void OnLevel(int level);
    void ShowRewards(int level);
    void OnPrice(const SeasonPassLvUpCostEvent& event);
    void OnRefused(const RefusedEvent& event);
    void OnMid();

    CountPicker m_CurrentLv;
    ItemBoxes mRewards;
    SendOnce mAskingPrice;
    std::optional<int> m_Cost;  // the price up to the chosen level
    int mAskedLv = 0, mRequest = 0;
    bool mIsRefused = false;  // the server refused the price; another choice clears this
    float m_DeltaTime = 0;    // seconds since the last choice or request
    WaitButton mBuy;
    std::shared_ptr<const void> mQuestion;  // asks whether the player is sure to buy; closes with this window
};

}  // namespace VurHotfixRunTime
