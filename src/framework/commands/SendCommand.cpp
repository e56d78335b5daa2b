#include "framework/commands/SendCommand.h"

#include "framework/Game.h"
#include "framework/commands/AnswerById.h"
#include "framework/commands/Requests.h"
#include "framework/net/NetworkManager.h"

namespace VurHotfixRunTime {

bool SendCommand(CommandBaseBase& command, EServerType server) {
    const uint16_t answer = CommandHelper::AnswerTo(command);
    Requests::Add(answer);
    if (const Msg::Message* body = command.Body()) AnswerById::Note(answer, *body);
    return Game::NetworkMgr().Send(static_cast<int>(server), command);
}

}  // namespace VurHotfixRunTime
