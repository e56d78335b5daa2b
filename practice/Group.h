#pragma once
#include "practice/Server.h"

namespace practice {

// Something that belongs to several players, such as a guild. A group keeps states of its own, as a player does.
class Group {
public:
    Group(Server& server, int64_t id) : server(server), id(id) {}

    template <class M>
    M& State(int part = 0) const {
        return static_cast<M&>(*server.records.Of(-id, M::kType, part).message);  // -id: characters have positive ids
    }

    Server& server;
    const int64_t id;
};

}  // namespace practice
