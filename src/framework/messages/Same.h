#pragma once
#include "framework/messages/Message.h"

namespace Msg {

// Returns whether two messages have the same content. Servers send some news twice: the client's record can then stay.
inline bool IsSame(const Message& one, const Message& other) {
    std::string first, second;
    one.WriteTo(first);
    other.WriteTo(second);
    return first == second;
}

}  // namespace Msg
