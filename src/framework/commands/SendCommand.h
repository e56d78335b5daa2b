#pragma once
#include "framework/commands/Command.h"

namespace VurHotfixRunTime {

enum class EServerType { Platform, Game };

// Sends a request at once. Returns false without an open connection; callers that ask again anyway ignore that.
bool SendCommand(CommandBaseBase& command, EServerType server = EServerType::Game);
// SendCommand<C2L_MailList>();
// SendCommand<C2L_ReadMail>([&](auto& message) { message.MailId = id; });
template <class Command, class Fill>
bool SendCommand(Fill&& fill, EServerType server = EServerType::Game) {
    Command command;
    fill(*command.Data);
    return SendCommand(command, server);
}
template <class Command>
bool SendCommand(EServerType server = EServerType::Game) {
    Command command;
    return SendCommand(command, server);
}

}  // namespace VurHotfixRunTime
