#include "battle/run/ZVirtualController.h"

#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/ZVirtualCommands.h"
#include "startup/Game.h"
#include "startup/host/PlatformBase.h"

namespace VurHotfixRunTime {

struct ZVirtualController::Replies {
    static inline const Handlers sAll{
        On<L2C_ZVirtualCommand>{[](ZVirtualController& me, const auto& recorded) {
            if (std::ranges::none_of(me.mByteDict, [&](const auto& known) { return known.first == recorded.Id; }))
                me.mByteDict.emplace_back(recorded.Id, recorded.Data);
            Game::EventMgr().FireNow(ZVirtualEvent{});
        }},
        On<L2C_ZGetInfoCommand>{[](ZVirtualController& me, const auto& reply) {
            me.ZGetInfo = reply.Data;
            VurBaseFramework::Game::platform().dispatchMessage(me.ZGetInfo);
            Game::EventMgr().FireNow(ZGetInfoEvent{});
        }},
    };
};

void ZVirtualController::Reset() {
    ControllerBase::Reset();
    OnReset();
}

void ZVirtualController::ReqZVirtual() { SendCommand<C2L_ZVirtualCommand>(); }

std::optional<std::string> ZVirtualController::GetByte() {
    if (mByteDict.empty()) return std::nullopt;
    std::string oldest = std::move(mByteDict.front().second);
    mByteDict.pop_front();
    return oldest;
}

void ZVirtualController::C2L_ZGetInfo(const std::string& paramater) {
    SendCommand<C2L_ZGetInfoCommand>([&](auto& message) { message.Data = paramater; });
}

}  // namespace VurHotfixRunTime
