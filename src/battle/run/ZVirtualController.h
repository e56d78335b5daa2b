#pragma once
#include "framework/ControllerBase.h"

namespace VurHotfixRunTime {

// What the channel's host application wants to know of the server.
struct ZGetInfoEvent {};

class ZVirtualController final : public VurHotfixFramework::ControllerBase {
public:
    void C2L_ZGetInfo(const std::string& paramater);

    std::string ZGetInfo;  // the last answer, a JSON text

private:
    struct Replies;
};

}  // namespace VurHotfixRunTime
