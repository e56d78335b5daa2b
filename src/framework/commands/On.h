#pragma once
#include "framework/Game.h"
#include "framework/Provided.h"
#include "framework/commands/CommandHelper.h"

namespace Msg {
enum class ErrorCode : int32_t;
}

namespace VurHotfixRunTime {

// A result code that a reply carries: 0 says that all went well.
struct Code {
    constexpr Code(int number) : value(number) {}
    constexpr Code(Msg::ErrorCode code) : value(static_cast<int>(code)) {}
    int value;
};

// Says how to treat the result codes of one reply. By default a refusal doesn't reach the handler: the player reads the
// table's text for the code. Refusals of notices and of the client's own requests (Requests.h) are only logged.
struct Codes {
    std::vector<std::pair<Code, int>> texts = {};  // texts' ids for single codes, in place of the table's; 0: no text
    int otherwise = 0;                             // text for codes that the table of errors does not explain
    bool tellsRefusals = true;                     // false: refusals are only logged, as with OnView
    std::vector<Code> fine = {};                   // codes beside 0 that mean success
    bool isQuiet = false;                          // refusals are not even logged: the code is a normal answer
    bool isAll = false;                            // the handler also gets refusals

    bool IsFine(int code) const;
    void Refuse(std::string_view command, int code) const;

private:
    void Tell(std::string_view command, int code) const;
};
// Shows the text that belongs to a refusal.
inline Provided<void(int textId)> ShowRefusal = OrPending("TipsWnd::ShowText");
// Shows the table's text for an error code, or the text `otherwise` where the table has none or only a general one.
inline Provided<void(int code, int otherwise)> ShowErrorOf = OrPending("ShowError");

// Returns the result code that a reply carries; 0 for a reply without one.
template <class Message>
int CodeOf(const Message& reply) {
    if constexpr (requires { reply.RetCode; })
        return static_cast<int>(reply.RetCode);
    else if constexpr (requires { requires std::is_integral_v<decltype(Message::Result)>; })
        return static_cast<int>(reply.Result);
    else
        return 0;
}

// Handles one kind of reply. Controllers list their handlers in the .cpp, so that their headers need not know the
// messages; the header only declares "struct Replies;" in its private part, which lets the handlers reach everything:
//
//   struct MailController::Replies {
//       static inline const Handlers sAll{
//           On<L2C_MailList>{[](MailController& me, const auto& reply) { me.mMails = reply.Mail; }},
//           On<L2C_MailPick>{
//               {.texts = {{Msg::ErrorCode::PackIsFull, kNoRoom}}},
//               [](MailController& me, const auto& reply) { ... },  // (a comma after the last part, for clang-format)
//           },
//       };
//   };
//
// A handler that keeps the whole reply takes const std::shared_ptr<Msg::L2C_MailList>& instead. A second handler, after
// the first, gets refusals that need more than a text for the player. Of several handlers of one command, those
// of the alphabetically first class are called first.
template <class Command>
struct On : CommandHelper::Handler {
    template <class F, class... Refused>
    On(F handler, Refused... refused) : On(Codes(), std::move(handler), std::move(refused)...) {}
    template <class F>
    On(Codes codes, F handler) : On(std::move(codes), std::move(handler), nullptr) {}
    template <class F, class Refused>
    On(Codes codes, F handler, Refused refused) : Handler(Name<F>(), &typeid(Command), 0) {
        call = [=, codes = std::move(codes)](const CommandHelper::Command& command) {
            const auto& data = static_cast<const Command&>(*command).Data;
            const int code = CodeOf(*data);
            if (!codes.IsFine(code)) codes.Refuse(ShortName(typeid(Command)), code);
            if (codes.isAll || codes.IsFine(code)) return Call(handler, data);
            if constexpr (!std::is_null_pointer_v<Refused>) Call(refused, data);
        };
    }

private:
    using Message = typename Command::Message;

    // Returns the handler's call operator. Its second parameter may be "const auto&".
    template <class F>
    static auto Operation() {
        if constexpr (requires { &F::operator(); })
            return &F::operator();
        else
            return &F::template operator()<Message>;
    }
    template <class F, class Owner, class Reply>
    static Owner OwnerOf(void (F::*)(Owner&, Reply) const);
    template <class F, class Reply>
    static void OwnerOf(void (F::*)(Reply) const);
    template <class F, class Owner>
    static void TakesWhole(void (F::*)(Owner&, const std::shared_ptr<Message>&) const);
    template <class F>
    using OwnerType = decltype(OwnerOf(Operation<F>()));

    template <class F>
    static std::string Name() {
        std::string name;
        if constexpr (!std::is_void_v<OwnerType<F>>) name = std::string(ShortName(typeid(OwnerType<F>))) + "::";
        return name + std::string(ShortName(typeid(Command)));
    }
    template <class F>
    static void Call(const F& handler, const std::shared_ptr<Message>& data) {
        if constexpr (std::is_void_v<OwnerType<F>>)
            handler(*data);
        else if constexpr (requires { TakesWhole(&F::operator()); })
            handler(Game::Get<OwnerType<F>>(), data);
        else
            handler(Game::Get<OwnerType<F>>(), std::as_const(*data));
    }
};

// Handles a reply that only reports a state, or confirms a step of the client itself: its refusals are only logged, not
// shown to the player.
template <class Command>
struct OnView : On<Command> {
    template <class F, class... Refused>
    OnView(F handler, Refused... refused)
        : On<Command>({.tellsRefusals = false}, std::move(handler), std::move(refused)...) {}
};

// Handles all commands of a module, in place of the handlers of their opcodes (CommandHelper.h):
//
//   OnModule<201>{[](BattleController& me, const CommandHelper::Command& command) { ... }}
template <uint8_t Module>
struct OnModule : CommandHelper::Handler {
    template <class F>
    OnModule(F handler) : OnModule(+handler) {}
    template <class Owner>
    OnModule(void (*handler)(Owner&, const CommandHelper::Command&))
        : Handler{std::string(ShortName(typeid(Owner))) + "::module", nullptr, Module,
                  [handler](const CommandHelper::Command& command) { handler(Game::Get<Owner>(), command); }} {}
};

}  // namespace VurHotfixRunTime
