#pragma once
#include "standard.h"

namespace google::protobuf::io {
class CodedInputStream;
class CodedOutputStream;
}  // namespace google::protobuf::io

namespace Msg {

// What every message class of the wire can do; the classes themselves are generated from the .proto files.
class Message {
public:
    virtual ~Message() = default;

    // Adds the fields read up to the end of this message's bytes; false when the bytes are not a message.
    virtual bool MergeFrom(google::protobuf::io::CodedInputStream& input) = 0;
    // Writes the fields that are not at their defaults, in ascending field number.
    virtual void WriteTo(google::protobuf::io::CodedOutputStream& output) const = 0;
    // The exact number of bytes that WriteTo would write now.
    virtual size_t CalculateSize() const = 0;
};

}  // namespace Msg
