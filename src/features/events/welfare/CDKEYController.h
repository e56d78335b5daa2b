#pragma once
#include "framework/ControllerBase.h"

namespace VurHotfixRunTime {

// Sends gift codes to the server, which checks them.
class CDKEYController final : public VurHotfixFramework::ControllerBase {
public:
    void ReqCdKeyGetReward(const std::string& code);

private:
    struct Replies;
};

}  // namespace VurHotfixRunTime
