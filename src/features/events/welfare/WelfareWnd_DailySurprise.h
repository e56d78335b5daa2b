#pragma once
#include "ui/framework/WindowBase.h"

struct RechargeCountRewardBase;

namespace Msg {
struct L2C_RechargeCountReward;
}

namespace VurHotfixRunTime {

// What all that the player pays during some days brings: a box for each target, the great prize for all of them, and
// something free every day.
class WelfareWnd_DailySurprise final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void Referensh();
    void ShowBoxes(const Msg::L2C_RechargeCountReward& info, const ::RechargeCountRewardBase& row);
    void ShowDaily(const Msg::L2C_RechargeCountReward& info, const ::RechargeCountRewardBase& row);
    void ShowProgress(const Msg::L2C_RechargeCountReward& info, const ::RechargeCountRewardBase& row);
};

}  // namespace VurHotfixRunTime
