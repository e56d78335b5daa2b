#include "battle/control/ZVirtualController.h"

#include "framework/OnCommand.h"
#include "framework/SendCommand.h"
#include "protocol/ZVirtualCommands.h"
#include "startup/Game.h"
#include "startup/PlatformBase.h"

namespace VurHotfixRunTime {

struct ZVirtualController::Replies {
    static inline const OnCommand<&ZVirtualController::OnL2C_ZGetInfo> sZGetInfo;
};

void ZVirtualController::C2L_ZGetInfo(const std::string& paramater) {
    SendCommand<C2L_ZGetInfoCommand>([&](auto& message) { message.Data = paramater; });
}

void ZVirtualController::OnL2C_ZGetInfo(const L2C_ZGetInfoCommand& reply) {
    ZGetInfo = reply.Data->Data;
    VurBaseFramework::Game::platform().dispatchMessage(ZGetInfo);
    Game::EventMgr().FireNow(ZGetInfoEvent{});
}

}  // namespace VurHotfixRunTime
