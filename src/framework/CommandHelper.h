#pragma once
#include "framework/Buffer.h"
#include "framework/Command.h"

namespace VurHotfixRunTime {

// Knows every command by its opcode and class, writes requests, reads replies and hands them to their handlers.
// Features bind handlers with OnCommand and OnModule (OnCommand.h). Main thread only.
class CommandHelper {
public:
    using Command = std::shared_ptr<CommandBaseBase>;

    // Gathers what was registered; before the first connection.
    static void Init();

    // Appends the opcode of the request's class and its message. Nothing, and false, for a class without an opcode.
    static bool Serialize(BufferWriter& writer, CommandBaseBase& command);
    // Reads one frame without its length and calls the handlers. None when the frame was dropped.
    static Command Process(BufferReader& reader);
    // The handlers of the command's module take everything that comes for it; they pass on with the second one what
    // the handlers of its opcode are to see. False when there are none.
    static bool ProcessCmd2ModuleHandler(const Command& command);
    static bool ProcessCmd2Handler(const Command& command);

    struct Handler {
        std::string_view name;              // "VurHotfixRunTime::MailController::OnMailList"
        const std::type_info* commandType;  // or a whole module
        uint8_t module;
        void (*call)(const Command& command);
    };
    static void Register(const Handler& handler);
};

}  // namespace VurHotfixRunTime
