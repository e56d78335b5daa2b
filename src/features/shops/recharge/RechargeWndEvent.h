#pragma once
#include "standard.h"

namespace Msg {
struct L2C_InvestInfo;
struct L2C_InvestUpdate;
struct L2C_RechargeCountReward;
struct L2C_RechargeCountRewardGet;
struct L2C_RechargeStoreInfo;
}  // namespace Msg

// What the server said of the paid offers. Claims are told whatever came of them: see RetCode.
namespace VurHotfixRunTime::RechargeWndEvent {

struct RechargeInfoEvent {};   // the cards
struct RechargeStateEvent {};  // the first recharge and the gifts that follow it
struct LimitGiftEvent {};      // the gifts that end soon

struct L2C_RechargeInfoEvent {};      // which money packs were bought before
struct L2C_RechargeGiftInfoEvent {};  // the same of gift packs

struct L2C_RechargeCountRewardEvent {
    std::shared_ptr<const Msg::L2C_RechargeCountReward> Data;
};
struct L2C_RechargeCountRewardGetEvent {
    std::shared_ptr<const Msg::L2C_RechargeCountRewardGet> Data;
};
struct L2C_RechargeStoreInfoEvent {
    std::shared_ptr<const Msg::L2C_RechargeStoreInfo> Data;
};

struct PowerReturnInfoEvent {};
struct PowerReturnGetEvent {};

struct L2C_InvestInfoEvent {
    std::shared_ptr<const Msg::L2C_InvestInfo> Data;
};
struct L2C_InvestUpdateEvent {
    std::shared_ptr<const Msg::L2C_InvestUpdate> Data;
};

}  // namespace VurHotfixRunTime::RechargeWndEvent
