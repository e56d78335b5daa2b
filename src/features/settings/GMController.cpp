#include "features/settings/GMController.h"

#include "framework/commands/SendCommand.h"
#include "protocol/GMCommands.h"
#include "startup/GameSetup.h"

namespace VurHotfixRunTime {

namespace {
constexpr int kGmRoom = 2001;  // the battle in whose room the secret code is typed
}

bool GMController::SetState(int roomId, const std::string& text) {
    const std::string& code = GameSetup::instance().GmCode;
    if (roomId != kGmRoom || code.empty() || text != code) return false;
    OpenGm = true;
    return true;
}

void GMController::ReqGM(const std::string& command) {
    SendCommand<C2L_GMTool>([&](auto& message) { message.GmParam = command; });
}

void GMController::Reset() {
    ControllerBase::Reset();
    OpenGm = false;
}

}  // namespace VurHotfixRunTime
