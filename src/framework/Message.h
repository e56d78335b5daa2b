#pragma once
#include "standard.h"

namespace Msg {

struct MessageType;

// The base of every message class. The classes themselves are generated from the .proto files as plain public fields;
// their MessageType lists those fields, and one codec reads and writes any message by that list.
class Message {
public:
    virtual ~Message() = default;
    virtual const MessageType& GetType() const = 0;

    // Adds the fields that the bytes hold to those set already. False when the bytes are not a message; what was read
    // before the fault stays.
    bool MergeFrom(std::string_view bytes);
    // Appends the fields that are not at their defaults, in ascending field number.
    void WriteTo(std::string& output) const;
    // The exact number of bytes that WriteTo would append now.
    size_t CalculateSize() const;
    // The set fields as JSON, for logs: secrets are hidden.
    std::string ToJson() const;

protected:
    Message() = default;
    Message(const Message&) = default;
    Message(Message&&) = default;
    Message& operator=(const Message&) = default;
    Message& operator=(Message&&) = default;
};

}  // namespace Msg
