#pragma once
#include "engine/Registered.h"
#include "framework/messages/Message.h"

namespace Msg {

// What a field holds, as a C++ type of the message class.
enum class FieldKind : uint8_t {
    Int32,  // also for enumerations
    UInt32,
    Int64,
    Bool,
    Float,
    Double,
    String,   // texts and bytes
    Message,  // std::shared_ptr<M>, null when absent
    // Lists: std::vector of the named type
    Int32List,
    Int64List,
    BoolList,
    FloatList,
    StringList,
    MessageList,
    // Maps: Dictionary from int32_t to the named type
    Int32Map,
    Int64Map,
};

struct SubMessages;

struct Field {
    std::string_view name;
    uint16_t number;
    uint16_t offset;  // of the field within its message
    FieldKind kind;
    bool isSecret = false;
    const SubMessages* messages = nullptr;  // reaches the messages of a Message or MessageList field
};

// Describes a message class: its name, its fields, and how to make one.
struct MessageType {
    std::string_view name;
    std::span<const Field> fields;  // in ascending number
    std::shared_ptr<Message> (*Make)();

    const Field* Find(std::string_view name) const;
};

// Finds a message class by its name; returns null for an unknown name.
const MessageType* FindMessageType(std::string_view name);

// Keeps a pointer to a static table of messages, one table per module.
struct MessageRegistration : engine::Registered<MessageRegistration> {
    explicit MessageRegistration(std::span<const MessageType* const> types) : types(types) {}
    const std::span<const MessageType* const> types;
};

// Reaches a field's messages without knowing their class. A single message counts as a list of one, maybe null.
struct SubMessages {
    const MessageType& type;
    size_t (*Count)(const void* field);
    std::shared_ptr<Message> (*Get)(const void* field, size_t index);
    void (*Set)(void* field, size_t index, std::shared_ptr<Message> message);  // message: of this very class, or null
};

template <class Field>
struct Access;

template <class M>
struct Access<std::shared_ptr<M>> {
    using Field = std::shared_ptr<M>;
    static constexpr SubMessages kTable = {
        M::kType,
        [](const void*) -> size_t { return 1; },
        [](const void* field, size_t) -> std::shared_ptr<Message> { return *static_cast<const Field*>(field); },
        [](void* field, size_t, std::shared_ptr<Message> message) {
            *static_cast<Field*>(field) = std::static_pointer_cast<M>(std::move(message));
        },
    };
};

template <class M>
struct Access<std::vector<std::shared_ptr<M>>> {
    using Field = std::vector<std::shared_ptr<M>>;
    static constexpr SubMessages kTable = {
        M::kType,
        [](const void* field) { return static_cast<const Field*>(field)->size(); },
        [](const void* field, size_t index) -> std::shared_ptr<Message> {
            return (*static_cast<const Field*>(field))[index];
        },
        [](void* field, size_t index, std::shared_ptr<Message> message) {
            Field& list = *static_cast<Field*>(field);
            if (index == list.size()) list.emplace_back();
            list[index] = std::static_pointer_cast<M>(std::move(message));
        },
    };
};

template <class M>
std::shared_ptr<Message> MakeMessage() {
    return std::make_shared<M>();
}

// A field's value, or one element of a list, for code that knows fields only by name. Empty: no such field or element.
// A sub-message comes shared, so that changing it changes the message; an absent one is a null pointer.
using FieldValue = std::variant<std::monostate, bool, int64_t, double, std::string, std::shared_ptr<Message>>;

// Returns the number of elements of a list or map, 1 for any other field, 0 when there is no such field.
size_t CountField(const Message& message, std::string_view name);
// Reads a field, or one element of a list; of a map, the value at that position.
FieldValue ReadField(const Message& message, std::string_view name, size_t index = 0);
// Writes a field; numbers are converted to its type. An index of the list's size appends to it; maps are not written
// this way. Returns false when the field is missing or holds something else.
bool WriteField(Message& message, std::string_view name, const FieldValue& value, size_t index = 0);

}  // namespace Msg
