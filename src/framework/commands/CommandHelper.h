#pragma once
#include "framework/commands/Command.h"
#include "framework/net/Buffer.h"

namespace VurHotfixRunTime {

// Knows every command by its opcode and class, writes requests, reads replies and hands them to their handlers.
// Features bind their handlers with On (On.h). Main thread only.
class CommandHelper {
public:
    using Command = std::shared_ptr<CommandBaseBase>;

    // Gathers what was registered; before the first connection.
    static void Init();
    static bool IsReady();

    // Appends the opcode of the request's class and its message. Nothing, and false, for a class without an opcode.
    static bool Serialize(BufferWriter& writer, CommandBaseBase& command);
    // The opcode that answers a request; 0 for none.
    static uint16_t AnswerTo(const CommandBaseBase& request);
    // Reads one frame without its length and calls the handlers. None when the frame was dropped.
    static Command Process(BufferReader& reader);
    // The handlers of the command's module take everything that comes for it; they pass on with the second one what
    // the handlers of its opcode are to see. False when there are none.
    static bool ProcessCmd2ModuleHandler(const Command& command);
    static bool ProcessCmd2Handler(const Command& command);

    struct Handler {
        std::string name;                   // "MailController::L2C_MailList"
        const std::type_info* commandType;  // or a whole module
        uint8_t module;
        std::function<void(const Command& command)> call;
    };
};

// Handlers that stand for the whole run.
struct Handlers : engine::Registered<Handlers> {
    Handlers(std::initializer_list<CommandHelper::Handler> handlers) : all(handlers) {}
    const std::vector<CommandHelper::Handler> all;
};

}  // namespace VurHotfixRunTime
