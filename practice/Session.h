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
    Session(Server& server, asio::ip::tcp::socket socket);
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

    // The character's state; see Store.
    template <class M>
    std::shared_ptr<M> Read() {
        return mStore.Read<M>(character);
    }
    void Write(const Msg::Message& message) { mStore.Write(character, message); }

    Server& server;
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

// Answers a request. A few lines, beside others of its module:
//
//   const On<C2L_MailList> sMailList([](Session& session, const Msg::C2L_MailList& request) {
//       session.SendMessage<L2C_MailList>(*session.Read<Msg::L2C_MailList>());
//   });
struct Answer {
    using Call = std::function<void(Session&, const Msg::Message&)>;
    static std::unordered_map<uint16_t, Call>& All();
};
template <class Command>
struct On {
    template <class F>
    explicit On(F answer) {
        Answer::All()[Command::kFirst << 8 | Command::kSecond] = [answer](Session& session, const Msg::Message& request) {
            answer(session, static_cast<const typename Command::Message&>(request));
        };
    }
};

}  // namespace practice
