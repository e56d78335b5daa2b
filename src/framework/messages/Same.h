#pragma once
#include "framework/messages/Message.h"

namespace Msg {

// Whether two messages say the same. Servers tell some news twice: who holds the record of the first keeps it then.
inline bool IsSame(const Message& one, const Message& other) {
    std::string first, second;
    one.WriteTo(first);
    other.WriteTo(second);
    return first == second;
}

}  // namespace Msg
