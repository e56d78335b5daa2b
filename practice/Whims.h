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
//   slow    messages arrive up to a second later
//   stern   one in four of the requests that can be refused is refused
//   late    bags, purse and attributes tell of their changes after the reply, not before it
//   bare    now and then a message lacks another one that belongs inside it
//   terse   messages hold nothing but what a client needs
//   zero    rooms, roads, map objects and letters are numbered from 0, not from 1
//   busy    letters, words, invitations, gifts and fulfilled tasks come at any moment
//   twice   one in four news messages is sent twice
//   shaky   now and then the connection breaks in place of an answer
//   deaf    one in eight requests is dropped without an answer
//   stall   again and again the lines stand still for 2 to 12 seconds, and then everything arrives at once
//   mute    answers go only to who has asked, and some notices are never sent; stays when other whims end
struct Whims {
    bool slow = false, stern = false, late = false, bare = false, terse = false, zero = false, busy = false,
         twice = false, shaky = false, deaf = false, mute = false, stall = false;

    std::chrono::milliseconds Delay() const;
    bool Breaks() const;
    bool Ignores() const;
    bool Repeats(uint8_t module, const Msg::Message& message) const;
    // Says whether a message is not sent; the request is the one that is being answered, if there is one.
    bool Withholds(uint16_t message, const VurHotfixRunTime::CommandInfo* request) const;
    int First() const { return zero ? 0 : 1; }             // the lowest number of rooms, roads and map objects
    std::string Write(const Msg::Message& message) const;  // the bytes to be sent
};

void SetWhims(Server& server, const std::string& whims);

// Refuses one in four of the player's requests, if the server is stern.
void RefuseAtTimes(const Player& player);
// If the server is stern, refuses one in four requests whose answer makes no reply itself, and makes that reply.
void RefuseAtTimes(const Player& player, const VurHotfixRunTime::CommandInfo& request);

}  // namespace practice
