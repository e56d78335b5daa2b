#pragma once
#include "framework/ControllerBase.h"

namespace VurHotfixRunTime {

// The console of the game masters. The server decides what a command may do; a secret code only keeps the console's
// button hidden from players.
class GMController final : public VurHotfixFramework::ControllerBase {
public:
    // Shows the button if the text, typed in a team's private room, is the secret code. Returns whether it is.
    bool SetState(int roomId, const std::string& text);
    void ReqGM(const std::string& command);
    void Reset() override;

    bool OpenGm = false;
};

}  // namespace VurHotfixRunTime
