#pragma once
#include "practice/Player.h"
#include "practice/Results.h"
#include "practice/Session.h"
#include "practice/Whims.h"

// How the files in answers/ tell the server what they answer:
//
//   // Fills in a state that the player doesn't have yet, here his team of pets. This also answers C2L_PetTeam, whose
//   // reply is this state.
//   const InitialState<Msg::L2C_PetTeam> sTeam([](Player& player, Msg::L2C_PetTeam& team) { ... });
//
//   // Answers a request that changes something, with a reply. README.md tells the rules with an example.
//   const On<C2L_OpenFarmLandCommand, L2C_OpenFarmLandCommand> sReclaim([](Player& player, const auto&, auto& reply) {
//       ...
//   });
namespace practice {

struct Answer {
    using Call = std::function<void(Session&, const Msg::Message&)>;
    static std::unordered_map<uint16_t, Call>& All();
    static std::unordered_map<uint16_t, uint16_t>& Replies();  // maps each request's opcode to its reply's
};

template <class Message>
constexpr bool kCanRefuse = requires(Message reply) {
    reply.RetCode;
}
|| requires { requires std::is_integral_v<decltype(Message::Result)>; };

// Registers the function that answers a request. It takes the Player, or the Session as long as no character has
// entered. If it takes the Reply, too, it fills that in; if not, a Reply is only sent when the request is refused.
template <class Request, class Reply = void>
struct On {
    template <class F>
    explicit On(F answer) {
        constexpr uint16_t kRequest = Request::kFirst << 8 | Request::kSecond;
        if constexpr (!std::is_void_v<Reply>) Answer::Replies()[kRequest] = Reply::kFirst << 8 | Reply::kSecond;
        Answer::All()[kRequest] = [answer](Session& session, const Msg::Message& asked) {
            const auto& request = static_cast<const typename Request::Message&>(asked);
            if constexpr (IsFor<F, Session>)
                Call(answer, session, request);
            else if (Player* player = session.Character())
                Call(answer, *player, request);
        };
    }

private:
    template <class F, class Who>
    static constexpr bool CallsBack() {
        if constexpr (std::is_void_v<Reply>)
            return false;
        else
            return std::is_invocable_v<F, Who&, const typename Request::Message&, typename Reply::Message&>;
    }
    template <class F, class Who>
    static constexpr bool IsFor = CallsBack<F, Who>() || std::is_invocable_v<F, Who&, const typename Request::Message&>;

    template <class F, class Who>
    static void Call(const F& answer, Who& who, const typename Request::Message& request) {
        if constexpr (std::is_void_v<Reply>) {
            answer(who, request);
        } else {
            const auto reply = std::make_shared<typename Reply::Message>();
            try {
                if constexpr (std::is_same_v<Who, Player> && kCanRefuse<typename Reply::Message>) RefuseAtTimes(who);
                if constexpr (CallsBack<F, Who>()) {
                    answer(who, request, *reply);
                    who.template SendMessage<Reply>(*reply);
                } else {
                    answer(who, request);
                }
            } catch (Refusal& refusal) {
                if constexpr (requires { reply->RetCode; })
                    reply->RetCode = refusal.code;
                else if constexpr (requires { reply->Result; })
                    reply->Result = refusal.code;
                else
                    throw;
                refusal.first = Reply::kFirst;
                refusal.second = Reply::kSecond;
                refusal.reply = reply;
                throw;
            }
        }
    }
};

struct Beginning {
    using Call = std::function<void(Player&, Msg::Message&, int part)>;
    static std::unordered_map<std::string_view, Call>& All();  // maps a message's name to what fills in its first state
};
template <class M>
struct InitialState {
    template <class F>
    explicit InitialState(F fill) {
        Beginning::All()[M::kType.name] = [fill](Player& player, Msg::Message& message, int part) {
            if constexpr (std::is_invocable_v<F, Player&, M&, int>)
                fill(player, static_cast<M&>(message), part);
            else
                fill(player, static_cast<M&>(message));
        };
    }
};

// Registers messages that begin empty: states, and replies that only say that the request was heard.
template <class... M>
struct Empty {
    Empty() {
        ((Beginning::All()[M::kType.name] = [](Player&, Msg::Message&, int) {}), ...);
    }
};

}  // namespace practice
