#pragma once
#include "framework/ControllerBase.h"

namespace VurHotfixRunTime {

// The console of the game masters. The server decides what a command may do; the code only keeps the button out of the
// players' way.
class GMController final : public VurHotfixFramework::ControllerBase {
public:
    // What was typed in a team's private room: true when it was the code, which is then no message to send.
    bool SetState(int roomId, const std::string& text);
    void ReqGM(const std::string& command);
    void Reset() override;

    bool OpenGm = false;
};

}  // namespace VurHotfixRunTime
