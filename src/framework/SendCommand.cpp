#include "framework/SendCommand.h"

#include "framework/Game.h"
#include "framework/NetworkManager.h"

namespace VurHotfixRunTime {

bool SendCommand(CommandBaseBase& command, EServerType server) {
    return Game::NetworkMgr().Send(static_cast<int>(server), command);
}

}  // namespace VurHotfixRunTime
