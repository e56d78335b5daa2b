#include "framework/commands/SendCommand.h"

#include "framework/Game.h"
#include "framework/commands/Requests.h"
#include "framework/net/NetworkManager.h"

namespace VurHotfixRunTime {

bool SendCommand(CommandBaseBase& command, EServerType server) {
    Requests::Add(CommandHelper::AnswerTo(command), command.Body());
    return Game::NetworkMgr().Send(static_cast<int>(server), command);
}

}  // namespace VurHotfixRunTime
