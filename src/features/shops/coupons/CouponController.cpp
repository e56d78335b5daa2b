#include "features/shops/coupons/CouponController.h"

#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/AchievementCommands.h"
#include "protocol/Items.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

struct CouponController::Replies {
    static inline const Handlers sAll{
        On<L2C_RspCouponInfoCommand>{[](CouponController& me, const auto& reply) {
            me.m_InformationState = true;
            me.Hold(reply.Money);
        }},
        On<L2C_RspCouponInfoChgCommand>{[](CouponController& me, const auto& reply) {
            me.Hold(reply.Money);
            RewardItemWnd::ShowRewards(reply.Oitem);
        }},
    };
};

void CouponController::Reset() {
    ControllerBase::Reset();
    m_InformationState = false;
}

void CouponController::Hold(int coupons) {
    m_HoldCoupon = coupons;
    Game::EventMgr().Fire(CouponInfoEvent{});
}

void CouponController::ReqCouponInfo() {
    if (!m_InformationState) SendCommand<C2L_ReqCouponInfoCommand>();
}

void CouponController::RequestAgain() {
    m_InformationState = false;
    ReqCouponInfo();
}

void CouponController::ReqCouponInfoChg(int count) {
    SendCommand<C2L_ReqCouponInfoChgCommand>([&](auto& message) { message.TarVal = count; });
}

}  // namespace VurHotfixRunTime
