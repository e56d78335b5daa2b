#pragma once
#include "framework/commands/Command.h"
#include "protocol/Chat.h"

namespace VurHotfixRunTime {

// Commands for the tests, in modules that the game leaves free.
struct C2L_WriteNote final : CommandBase<Msg::L2C_SystemMessage> {
    static constexpr uint8_t kFirst = 200, kSecond = 1;
};
struct L2C_WriteNote final : CommandBase<Msg::L2C_SystemMessage> {
    static constexpr uint8_t kFirst = 200, kSecond = 2;
};
struct L2C_NoteBattle final : CommandBase<Msg::L2C_SystemMessage> {
    static constexpr uint8_t kFirst = 201, kSecond = 1;
};

}  // namespace VurHotfixRunTime
