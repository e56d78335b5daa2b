#include "battle/run/ZVirtualController.h"

#include "framework/On.h"
#include "framework/SendCommand.h"
#include "protocol/ZVirtualCommands.h"
#include "startup/Game.h"
#include "startup/PlatformBase.h"

namespace VurHotfixRunTime {

struct ZVirtualController::Replies {
    static inline const Handlers sAll{
        On<L2C_ZGetInfoCommand>{[](ZVirtualController& me, const auto& reply) {
            me.ZGetInfo = reply.Data;
            VurBaseFramework::Game::platform().dispatchMessage(me.ZGetInfo);
            Game::EventMgr().FireNow(ZGetInfoEvent{});
        }},
    };
};

void ZVirtualController::C2L_ZGetInfo(const std::string& paramater) {
    SendCommand<C2L_ZGetInfoCommand>([&](auto& message) { message.Data = paramater; });
}

}  // namespace VurHotfixRunTime
