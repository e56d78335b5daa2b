#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/rewards/ClaimCell.h"

struct RechargeCountRewardBase;

namespace Msg {
struct L2C_RechargeCountReward;
enum class RechargeCountType : int32_t;
}  // namespace Msg

namespace VurHotfixRunTime {

// The page of rewards for the sum that the player pays during some days: a box for each target, a great prize for
// reaching all targets, and a free gift every day. A box that cannot be taken shows its contents.
class WelfareWnd_DailySurprise final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mDetails.Clear(); }

private:
    struct Box {
        std::string title;
        int index;
        Msg::RechargeCountType type;
        EClaim state;
        std::vector<ItemPair> items;
        int64_t target;  // sum that all payments have to reach; 0: none
    };
    void ShowBox(const char* place, const Box& box, const ClaimCell::Marks& marks = {});
    void ShowDetails(const Box& box);
    void Referensh();
    void ShowBoxes(const Msg::L2C_RechargeCountReward& info, const ::RechargeCountRewardBase& row);
    void ShowDaily(const Msg::L2C_RechargeCountReward& info, const ::RechargeCountRewardBase& row);
    void ShowProgress(const Msg::L2C_RechargeCountReward& info, const ::RechargeCountRewardBase& row);

    ItemBoxes mDetails;
};

}  // namespace VurHotfixRunTime
