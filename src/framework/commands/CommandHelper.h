#pragma once
#include "framework/commands/Command.h"
#include "framework/net/Buffer.h"

namespace VurHotfixRunTime {

// Knows every command by its opcode and class, writes requests, reads replies and hands them to their handlers.
// Features bind their handlers with On (On.h). Main thread only.
class CommandHelper {
public:
    using Command = std::shared_ptr<CommandBaseBase>;

    // Collects all registered commands and handlers. Runs before the first connection.
    static void Init();
    static bool IsReady();

    // Writes the request's opcode and message. Writes nothing and returns false for a class without an opcode.
    static bool Serialize(BufferWriter& writer, CommandBaseBase& command);
    struct Opcodes {
        uint16_t request, answer;  // 0: there is none
    };
    static Opcodes OpcodesOf(const CommandBaseBase& request);
    // Reads one frame, without its length, and calls its handlers. Returns null for an unknown or broken frame.
    static Command Process(BufferReader& reader);
    // ProcessCmd2ModuleHandler calls the handlers of the command's module, which may pass the command on to
    // ProcessCmd2Handler: that one calls the handlers of its opcode. Both return false when there are no handlers.
    static bool ProcessCmd2ModuleHandler(const Command& command);
    static bool ProcessCmd2Handler(const Command& command);

    struct Handler {
        std::string name;                   // "MailController::L2C_MailList"
        const std::type_info* commandType;  // null for the handler of a whole module
        uint8_t module;
        std::function<void(const Command& command)> call;
    };
};

// Handlers that stay registered for the whole run.
struct Handlers : engine::Registered<Handlers> {
    Handlers(std::initializer_list<CommandHelper::Handler> handlers) : all(handlers) {}
    const std::vector<CommandHelper::Handler> all;
};

}  // namespace VurHotfixRunTime
