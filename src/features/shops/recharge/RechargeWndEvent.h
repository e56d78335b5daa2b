#pragma once
#include "standard.h"

namespace Msg {
struct L2C_InvestInfo;
struct L2C_InvestUpdate;
struct L2C_RechargeCountReward;
struct L2C_RechargeCountRewardGet;
struct L2C_RechargeStoreInfo;
}  // namespace Msg

// Events of the offers for real money. Events of claims also come after refusals: see RetCode.
namespace VurHotfixRunTime::RechargeWndEvent {

struct RechargeInfoEvent {};   // the cards were received
struct RechargeStateEvent {};  // the first recharge and its follow-up gifts were received
struct LimitGiftEvent {};      // the gifts on offer for a short time were received

struct L2C_RechargeInfoEvent {};      // the money packs that were bought before were received
struct L2C_RechargeGiftInfoEvent {};  // the gift packs that were bought before were received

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
