#pragma once
#include "framework/CommandHelper.h"
#include "framework/Game.h"

namespace VurHotfixRunTime {

// "VurHotfixRunTime::MailController::OnMailList"
template <auto Operation>
constexpr std::string_view OperationName() {
    constexpr std::string_view text = __PRETTY_FUNCTION__;
    constexpr size_t from = text.find("Operation = ") + 12;
    constexpr size_t start = text[from] == '&' ? from + 1 : from;
    return text.substr(start, text.find_first_of(";]", start) - start);
}

template <class Operation>
struct HandlerTraits;
template <class Owner_, class Argument_>
struct HandlerTraits<void (Owner_::*)(Argument_)> {
    using Owner = Owner_;
    using Argument = std::remove_cvref_t<Argument_>;
};
template <class Argument_>
struct HandlerTraits<void (*)(Argument_)> {
    using Owner = void;
    using Argument = std::remove_cvref_t<Argument_>;
};

// Calls a controller's operation, or a free one.
template <auto Operation, class Argument>
void CallHandler(Argument&& argument) {
    using Owner = typename HandlerTraits<decltype(Operation)>::Owner;
    if constexpr (std::is_void_v<Owner>)
        Operation(argument);
    else
        (Game::Get<Owner>().*Operation)(argument);
}

// Binds a reply to the operation that takes it; the command's class names the opcode. The header declares the operation
// and "struct Replies;" in the controller's private part, so that it need not know the messages; the .cpp lists them:
//
//   struct MailController::Replies {
//       static inline const OnCommand<&MailController::OnMailList> sMailList;
//       static inline const OnCommand<&MailController::OnReadMail> sReadMail;
//   };
//
// Of several handlers of one command, those of the alphabetically first class are called first.
template <auto Operation>
struct OnCommand {
    OnCommand() {
        using Command = typename HandlerTraits<decltype(Operation)>::Argument;
        CommandHelper::Register({std::string(OperationName<Operation>()), &typeid(Command), 0,
                                 [](auto& command) { CallHandler<Operation>(static_cast<const Command&>(*command)); }});
    }
};

// Takes every reply of a module in place of the handlers of its opcodes: void OnBattle(const CommandHelper::Command&).
template <uint8_t Module, auto Operation>
struct OnModule {
    OnModule() {
        CommandHelper::Register(
            {std::string(OperationName<Operation>()), nullptr, Module, [](auto& command) { CallHandler<Operation>(command); }});
    }
};

}  // namespace VurHotfixRunTime
