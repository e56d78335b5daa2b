#pragma once
#include "engine/Registered.h"
#include "framework/messages/Message.h"

namespace VurHotfixRunTime {

// A command carries one message under its opcode: First names the module, Second the message within it.
// First, Second and Opcode are set on a received command; on a command made for sending they stay 0.
struct CommandBaseBase {
    virtual ~CommandBaseBase() = default;
    virtual Msg::Message* Body() { return nullptr; }

    uint8_t First = 0;
    uint8_t Second = 0;
    uint16_t Opcode = 0;
};

// A command with its message, Data. A handler that wants to keep the message keeps this pointer.
template <class T>
struct CommandBase : CommandBaseBase {
    using Message = T;
    Msg::Message* Body() override { return Data.get(); }

    std::shared_ptr<T> Data = std::make_shared<T>();
};

enum class CommandDirection : uint8_t { Request, Response };

// Binds one command class to its opcode. The generated registrations hand all of them to CommandHelper, which is
// complete before the first connection is made.
struct CommandInfo {
    std::string_view name;  // the command class's name
    std::string_view message;
    const std::type_info& type;
    CommandDirection direction;
    uint8_t first;
    uint8_t second;
    std::unique_ptr<CommandBaseBase> (*make)();
    std::string_view answer;  // the reply's name, where it differs from the request's: see AnswerTo
};

template <class C>
std::unique_ptr<CommandBaseBase> MakeCommand() {
    return std::make_unique<C>();
}

template <class C>
CommandInfo DescribeCommand(std::string_view name, std::string_view message, CommandDirection direction,
                            std::string_view answer = {}) {
    return {name, message, typeid(C), direction, C::kFirst, C::kSecond, &MakeCommand<C>, answer};
}

// A static table of commands, one for each message module.
struct CommandRegistration : engine::Registered<CommandRegistration> {
    explicit CommandRegistration(std::span<const CommandInfo> commands) : commands(commands) {}
    const std::span<const CommandInfo> commands;

    static std::vector<std::span<const CommandInfo>> All() {
        std::vector<std::span<const CommandInfo>> tables;
        for (const auto* table : Registered::All()) tables.push_back(table->commands);
        return tables;
    }
};

// Returns the response that answers a request; null when the server sends none.
const CommandInfo* AnswerTo(const CommandInfo& request);

}  // namespace VurHotfixRunTime
