#pragma once
#include "framework/Game.h"
#include "framework/Provided.h"
#include "framework/commands/CommandHelper.h"

namespace Msg {
enum class ErrorCode : int32_t;
}

namespace VurHotfixRunTime {

// A code that a reply carries: 0 says that all went well.
struct Code {
    constexpr Code(int number) : value(number) {}
    constexpr Code(Msg::ErrorCode code) : value(static_cast<int>(code)) {}
    int value;
};

// What a feature knows of the codes of one reply. A refusal never reaches the reply's handler.
struct Codes {
    std::vector<std::pair<Code, int>> texts = {};  // what the player is told, by code: ids of texts, 0 for nothing
    int otherwise = 0;                             // told for every other refusal; 0: that only goes to the log
    bool isTold = false;                           // or it is told in the words of the table of errors
    std::vector<Code> fine = {};                   // successes beside 0
    bool isQuiet = false;  // the player did not ask, as at login: refusals are neither told nor logged
    bool isAll = false;    // the number is no result: the handler gets every reply

    bool IsFine(int code) const;
    void Tell(std::string_view command, int code) const;
};
// Shows the text that belongs to a refusal.
inline Provided<void(int textId)> ShowRefusal = OrPending("TipsWnd::ShowText");
inline Provided<void(int code)> ShowErrorOf = OrPending("ShowError");  // as the table of errors has it

// The result that a reply carries; 0 for one without.
template <class Message>
int CodeOf(const Message& reply) {
    if constexpr (requires { reply.RetCode; })
        return static_cast<int>(reply.RetCode);
    else if constexpr (requires { requires std::is_integral_v<decltype(Message::Result)>; })
        return static_cast<int>(reply.Result);
    else
        return 0;
}

// Takes one kind of reply. Controllers list theirs in the .cpp, so that their headers need not know the messages; the
// header only says "struct Replies;" in its private part, which lets the handlers reach everything:
//
//   struct MailController::Replies {
//       static inline const Handlers sAll{
//           On<L2C_MailList>{[](MailController& me, const auto& reply) { me.mMails = reply.Mail; }},
//           On<L2C_MailPick>{
//               {.texts = {{Msg::ErrorCode::PackIsFull, kNoRoom}}},
//               [](MailController& me, const auto& reply) { ... },  // (the last comma sets each part on its line)
//           },
//       };
//   };
//
// A handler that keeps the whole reply asks for const std::shared_ptr<Msg::L2C_MailList>& instead. One more, after the
// first, is called for refusals when these do more than tell the player.
// Of several handlers of one command, those of the alphabetically first class are called first.
template <class Command>
struct On : CommandHelper::Handler {
    template <class F, class... Refused>
    On(F handler, Refused... refused) : On(Codes(), std::move(handler), std::move(refused)...) {}
    template <class F>
    On(Codes codes, F handler) : On(std::move(codes), std::move(handler), nullptr) {}
    template <class F, class Refused>
    On(Codes codes, F handler, Refused refused) : Handler(Name<F>(), &typeid(Command), 0) {
        call = [codes = std::move(codes), handler, refused](const CommandHelper::Command& command) {
            const auto& data = static_cast<const Command&>(*command).Data;
            const int code = CodeOf(*data);
            if (codes.IsFine(code)) return Call(handler, data);
            codes.Tell(ShortName(typeid(Command)), code);
            if constexpr (!std::is_null_pointer_v<Refused>) Call(refused, data);
        };
    }

private:
    using Message = typename Command::Message;

    // The handler's parameters; the second one may be "const auto&".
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

// Takes everything that comes for a module in place of the handlers of its opcodes (CommandHelper.h):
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
