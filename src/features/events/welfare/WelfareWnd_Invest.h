#pragma once
#include "ui/framework/WindowBase.h"

struct RechargeInvestBase;

namespace Msg {
struct InvestMsg;
}

namespace VurHotfixRunTime {

// Two plans that are bought once and pay back day by day; who has had it all gets a little more every day.
class WelfareWnd_Invest final : public WindowBase {
protected:
    void AfterShow() override;

private:
    void Refresh();
    void ShowPlan(engine::Node* place, const ::RechargeInvestBase& row);
    void ShowDays(engine::Node* place, const ::RechargeInvestBase& row, const Msg::InvestMsg* plan);
};

}  // namespace VurHotfixRunTime
