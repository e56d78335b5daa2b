#pragma once
#include "engine/Task.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/UIGridTool.h"
#include "ui/rewards/ClaimCell.h"

struct RechargeInvestBase;

namespace Msg {
struct InvestMsg;
}

namespace VurHotfixRunTime {

class WndPlayEffectComponent;

// The page of two investment plans: each is bought once and pays back day by day, and then brings a small extra reward
// every day. Days to claim come first in the row: a day just claimed bursts and returns at the row's end.
class WelfareWnd_Invest final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mSteps.Clear(); }
    void Update(float deltaTime) override;

private:
    struct Plan {
        UIGridTool& Days() { return row[1]; }  // the cells by day, whatever their order in the row

        engine::Node* place;
        UIGridToolEx row;                 // moves the days to the places of the row
        std::vector<EClaim> states = {};  // each day's state, as last shown
    };
    void Refresh();
    void ShowPlan(Plan& plan, const ::RechargeInvestBase& row);
    void ShowDays(Plan& plan, const ::RechargeInvestBase& row, const Msg::InvestMsg* bought);
    void Arrange(Plan& plan, float each = 0, float first = 0);
    engine::Task<> Burst(Plan& plan, engine::Node* day);

    std::vector<Plan> mPlans;
    WndPlayEffectComponent* mEffects = nullptr;
    engine::TaskScope mSteps;
};

}  // namespace VurHotfixRunTime
