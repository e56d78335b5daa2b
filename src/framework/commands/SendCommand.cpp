#include "framework/commands/SendCommand.h"

#include "framework/Game.h"
#include "framework/net/NetworkManager.h"

namespace VurHotfixRunTime {

namespace {
int sAsked = 0;
}

int CommandsAsked() { return sAsked; }

bool SendCommand(CommandBaseBase& command, EServerType server) {
    ++sAsked;
    return Game::NetworkMgr().Send(static_cast<int>(server), command);
}

}  // namespace VurHotfixRunTime
