#pragma once
#include "framework/messages/MessageType.h"
#include "practice/Speaker.h"

namespace Msg {
struct CharacterData;
}

namespace practice {

class Server;
class Session;

// A character, online or not: the one whose request is answered, or any other that the answer reads or changes. The
// object lives only until the request is done.
class Player final : public Speaker {
public:
    Player(Server& server, int64_t id) : server(server), id(id) {}
    Player(const Player&) = delete;

    // The character's state, one message for each feature: as it was left, else as InitialState has it, else at its
    // defaults. It is live: what you change is kept, if the request succeeds. Messages that come in several parts (such
    // as one for each bag) are numbered.
    template <class M>
    M& State(int part = 0) {
        return static_cast<M&>(*Live(M::kType, part));
    }
    template <class M>
    std::shared_ptr<M> Share(int part = 0) {
        return std::static_pointer_cast<M>(Live(M::kType, part));
    }
    std::shared_ptr<Msg::Message> Live(const Msg::MessageType& type, int part = 0);
    Msg::CharacterData& Character();

    // Sends a message when the request has succeeded; sends nothing if nobody plays the character.
    using Speaker::Send;
    void Send(uint8_t first, uint8_t second, const Msg::Message& message) override;
    // Returns a message that an answer can fill in bit by bit. It is sent before the next message to the player.
    template <class Command>
    typename Command::Message& News(int part = 0) {
        return static_cast<typename Command::Message&>(
            Gather(Command::kFirst, Command::kSecond, part, Command::Message::kType));
    }
    void TellNews();

    bool IsPlayed() const { return Line() != nullptr; }
    bool IsNeighbour() const;
    bool IsHere() const;  // online, as others see it
    Session* Line() const;
    std::string Game() const;  // the game server where the character lives

    Server& server;
    const int64_t id;

private:
    struct Gathered {
        uint8_t first, second;
        int part;
        std::shared_ptr<Msg::Message> message;
    };
    Msg::Message& Gather(uint8_t first, uint8_t second, int part, const Msg::MessageType& type);

    std::vector<Gathered> mNews;
};

}  // namespace practice
