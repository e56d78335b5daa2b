#pragma once
#include "framework/ControllerBase.h"

namespace VurHotfixRunTime {

struct CouponInfoEvent {};

// The coupons that the player holds; the server turns them into ingots.
class CouponController final : public VurHotfixFramework::ControllerBase {
public:
    void Reset() override;

    void ReqCouponInfo();  // asks only while the count is unknown
    void RequestAgain();   // asks in any case, since payments bring coupons
    void ReqCouponInfoChg(int count);

    int m_HoldCoupon = 0;

private:
    struct Replies;
    void Hold(int coupons);

    bool m_InformationState = false;  // the count is known
};

}  // namespace VurHotfixRunTime
