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

// Two plans that are bought once and pay back day by day; who has had it all gets a little more every day. What can be
// taken comes first: a day that was just taken bursts and comes back at the end of its row.
class WelfareWnd_Invest final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mSteps.Clear(); }
    void Update(float deltaTime) override;

private:
    struct Plan {
        engine::Node* place;
        std::vector<engine::Node*> days;  // however they are ordered now
        UIGridToolEx row;                 // the places, and the days that go to them
        std::vector<EClaim> states = {};  // as they are shown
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
