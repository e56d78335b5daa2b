#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/rewards/ClaimCell.h"

struct RechargeCountRewardBase;

namespace Msg {
struct L2C_RechargeCountReward;
enum class RechargeCountType : int32_t;
}  // namespace Msg

namespace VurHotfixRunTime {

// What all that the player pays during some days brings: a box for each target, the great prize for all of them, and
// something free every day. What cannot be taken tells what is in it.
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
        int64_t target;  // what all payments have to reach; 0: nothing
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
