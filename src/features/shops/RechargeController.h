#pragma once
#include "framework/ControllerBase.h"

namespace VurHotfixRunTime {

// What the player pays for.
class RechargeController final : public VurHotfixFramework::ControllerBase {
public:
    // An order that was paid and not delivered, as the host reports it. It is kept on the device until the server
    // confirms it, whatever happens in between.
    void C2L_RechargeMissOrder(const std::string& order);
    // Sends the oldest one that is still kept; the others follow it.
    void SendMissOrder();

private:
    struct Replies;
};

}  // namespace VurHotfixRunTime
