#pragma once
#include "framework/commands/CommandHelper.h"

namespace VurHotfixRunTime {

// Hands a reply to its handlers as if the server had sent it: for sample data and tests, and for a duel that is over
// before the server has said so (FightScene::EndFight).
//
//   ReceiveCommand<L2C_MailList>([](auto& message) { message.RetCode = 0; });
template <class Command, class Fill>
void ReceiveCommand(Fill&& fill) {
    const auto command = std::make_shared<Command>();
    command->First = Command::kFirst;
    command->Second = Command::kSecond;
    command->Opcode = static_cast<uint16_t>(Command::kFirst << 8 | Command::kSecond);
    fill(*command->Data);
    if (!CommandHelper::ProcessCmd2ModuleHandler(command)) CommandHelper::ProcessCmd2Handler(command);
}

}  // namespace VurHotfixRunTime
