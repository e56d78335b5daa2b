#pragma once
#include "framework/commands/Command.h"

namespace practice {

using namespace VurHotfixRunTime;

// A receiver of messages: a player, a client's connection, or all players of a battle.
class Speaker {
public:
    template <class Command, class Fill>
    void Send(Fill&& fill) {
        typename Command::Message message;
        fill(message);
        SendMessage<Command>(message);
    }
    template <class Command>
    void Send() {
        SendMessage<Command>({});
    }
    template <class Command>
    void SendMessage(const typename Command::Message& message) {
        Send(Command::kFirst, Command::kSecond, message);
    }
    virtual void Send(uint8_t first, uint8_t second, const Msg::Message& message) = 0;

protected:
    ~Speaker() = default;
};

}  // namespace practice
