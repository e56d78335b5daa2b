#pragma once
#include "framework/ControllerBase.h"

namespace VurHotfixRunTime {

// Gift codes. The server judges them.
class CDKEYController final : public VurHotfixFramework::ControllerBase {
public:
    void ReqCdKeyGetReward(const std::string& code);

private:
    struct Replies;
};

}  // namespace VurHotfixRunTime
