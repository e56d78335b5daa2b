#pragma once
#include "standard.h"

namespace Msg {
class Message;
}

namespace VurHotfixRunTime {
struct CommandInfo;
}

namespace practice {

class Player;
class Server;

// What other servers do and this one never does by itself: "server whims:slow+stern", or from its start "--whims slow".
// "server whims" ends them.
//
//   slow    what is said arrives up to a second later
//   stern   every fourth request that can be refused is
//   late    bags, purse and attributes tell of their changes after the reply, not before it
//   bare    now and then a message lacks another one that belongs inside it
//   terse   messages hold nothing but what a client needs
//   zero    rooms, roads, what stands there and letters are numbered from 0, not from 1
//   busy    letters, words, invitations, gifts and fulfilled tasks come at any moment
//   twice   every fourth piece of news comes once more
//   shaky   now and then the connection breaks in place of an answer
//   deaf    every eighth request is not heard, and nobody says so
//   stall   again and again the lines stand still for 2 to 12 seconds, and then everything arrives at once
//   mute    answers go only to who has asked, and no notices that clients cannot count on; stays when other whims end
struct Whims {
    bool slow = false, stern = false, late = false, bare = false, terse = false, zero = false, busy = false,
         twice = false, shaky = false, deaf = false, mute = false, stall = false;

    std::chrono::milliseconds Delay() const;
    bool Breaks() const;
    bool Ignores() const;
    bool Repeats(uint8_t module, const Msg::Message& message) const;
    // Says whether a message is not sent; the request is the one that is being answered, if there is one.
    bool Withholds(uint16_t message, const VurHotfixRunTime::CommandInfo* request) const;
    int First() const { return zero ? 0 : 1; }             // the first number
    std::string Write(const Msg::Message& message) const;  // the bytes to be sent
};

void SetWhims(Server& server, const std::string& whims);

// Refuses what the player asks for, if it is the server's whim.
void MayRefuse(const Player& player);
// Refuses a request whose answer has no reply of its own to fill: with the reply that belongs to the request.
void MayRefuse(const Player& player, const VurHotfixRunTime::CommandInfo& request);

}  // namespace practice
