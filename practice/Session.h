#pragma once
#include <asio.hpp>

#include "framework/Command.h"
#include "framework/FrameReader.h"
#include "practice/Store.h"

namespace practice {

class Server;
using namespace VurHotfixRunTime;

// One client on the line: to the platform server, or to a game server with one of its characters.
class Session : public std::enable_shared_from_this<Session> {
public:
    Session(Server& server, asio::ip::tcp::socket socket, std::string game);
    void Start();
    void Close();

    template <class Command, class Fill>
    void Send(Fill&& fill) {
        Command command;
        fill(*command.Data);
        Send(Command::kFirst, Command::kSecond, *command.Data);
    }
    template <class Command>
    void Send() {
        Send<Command>([](auto&) {});
    }
    template <class Command>
    void SendMessage(const typename Command::Message& message) {
        Send(Command::kFirst, Command::kSecond, message);
    }
    void Send(uint8_t first, uint8_t second, const Msg::Message& message);

    // The character's state, one message each: as it was last written, else as AtFirst has it, else at its defaults.
    template <class M>
    std::shared_ptr<M> Read() {
        auto message = std::make_shared<M>();
        Read(*message);
        return message;
    }
    void Read(Msg::Message& message, int part = 0);
    void Write(const Msg::Message& message, int part = 0) { mStore.Write(character, message, part); }

    Server& server;
    const std::string game;  // which game server this is; none: the platform server
    int64_t account = 0;
    int64_t character = 0;

private:
    void Receive();
    void Take(const Frame& frame);
    void Flush();

    Store& mStore;
    asio::ip::tcp::socket mSocket;
    FrameReader mReader;
    std::string mWaiting, mGoingOut;
};

// What the server knows of a module, beside others of it in answers/:
//
//   // A new character finds a letter. This alone answers C2L_MailList: a request is answered with the state that its
//   // reply carries.
//   const AtFirst<Msg::L2C_MailList> sMails([](Session& session, Msg::L2C_MailList& list) { ... });
//
//   // A request that does more.
//   const On<C2L_MailDelete> sDelete([](Session& session, const Msg::C2L_MailDelete& request) { ... });
struct Answer {
    using Call = std::function<void(Session&, const Msg::Message&)>;
    static std::unordered_map<uint16_t, Call>& All();
};
template <class Command>
struct On {
    template <class F>
    explicit On(F answer) {
        Answer::All()[Command::kFirst << 8 | Command::kSecond] = [answer](Session& session,
                                                                          const Msg::Message& request) {
            answer(session, static_cast<const typename Command::Message&>(request));
        };
    }
};

struct Beginning {
    using Call = std::function<void(Session&, Msg::Message&)>;
    static std::unordered_map<std::string_view, Call>& All();  // by the message's name
};
template <class M>
struct AtFirst {
    template <class F>
    explicit AtFirst(F fill) {
        Beginning::All()[M().GetType().name] = [fill](Session& session, Msg::Message& message) {
            fill(session, static_cast<M&>(message));
        };
    }
};

}  // namespace practice
