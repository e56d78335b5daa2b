#pragma once
#include "standard.h"

namespace Msg {

struct MessageType;
class Reader;
class Writer;

// The base of every message class. The classes themselves are generated from the .proto files: plain public fields, and
// the functions that are pure virtual here.
class Message {
public:
    virtual ~Message() = default;

    // Adds the fields that the bytes hold to those set already. False when the bytes are not a message; what was read
    // before the fault stays.
    bool MergeFrom(std::string_view bytes);
    // Appends the fields that are not at their defaults, in ascending field number.
    void WriteTo(std::string& output) const;
    // Returns the exact number of bytes that WriteTo would append now.
    size_t CalculateSize() const;
    // Returns the set fields as JSON, for logs: secrets are hidden.
    std::string ToJson() const;

    // Returns the class's fields by their names, for scripts (framework/messages/MessageType.h).
    virtual const MessageType& GetType() const = 0;
    // The codec (framework/messages/MessageCodec.h) calls these: MergeField reads the field whose tag has just arrived,
    // WriteFields writes all fields, the last one first.
    virtual bool MergeField(uint32_t tag, Reader& in) = 0;
    virtual void WriteFields(Writer& out) const = 0;

protected:
    Message() = default;
    Message(const Message&) = default;
    Message(Message&&) = default;
    Message& operator=(const Message&) = default;
    Message& operator=(Message&&) = default;
};

}  // namespace Msg
