#pragma once
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CountPicker.h"
#include "ui/items/ItemBox.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

struct SeasonPassLvUpCostEvent;

// Buys levels of the season. The price is the server's: it is asked for once the player has made up his mind.
class CombatTrialWnd_Buy1 final : public WindowBase {
public:
    CombatTrialWnd_Buy1() { SetWindowType(EWindowType::Tips); }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mRewards.Clear(); }
    void Update(float deltaTime) override;

private:
    void OnLevel(int level);
    void ShowRewards(int level);
    void OnPrice(const SeasonPassLvUpCostEvent& event);
    void OnRefused(const RefusedEvent& event);
    void OnMid();

    CountPicker m_CurrentLv;
    ItemBoxes mRewards;
    SendOnce mPrice;
    std::optional<int> m_Cost;  // of the chosen level
    int mAskedLv = 0, mRequest = 0;
    bool mIsRefused = false;  // until the player chooses another one
    float m_DeltaTime = 0;    // since the last choice
    WaitButton mBuy;
};

}  // namespace VurHotfixRunTime
