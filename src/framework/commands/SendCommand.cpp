#include "framework/commands/SendCommand.h"

#include "framework/Game.h"
#include "framework/commands/Requests.h"
#include "framework/net/NetworkManager.h"

namespace VurHotfixRunTime {

bool SendCommand(CommandBaseBase& command, EServerType server) {
    const auto [opcode, answer] = CommandHelper::OpcodesOf(command);
    Requests::Add(opcode, answer, command.Body());
    return Game::NetworkMgr().Send(static_cast<int>(server), command);
}

}  // namespace VurHotfixRunTime
