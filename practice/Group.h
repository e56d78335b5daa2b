#pragma once
#include "practice/Server.h"

namespace practice {

// What belongs to several players, a guild say. A group has a live state of its own, as players have (Player::State).
class Group {
public:
    Group(Server& server, int64_t id) : server(server), id(id) {}

    template <class M>
    M& State(int part = 0) const {
        return static_cast<M&>(*server.records.Of(-id, M::kType, part).message);  // characters have positive numbers
    }

    Server& server;
    const int64_t id;
};

}  // namespace practice
