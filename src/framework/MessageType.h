#pragma once
#include "framework/Message.h"

namespace Msg {

// What a field holds, as a C++ type of the message class.
enum class FieldKind : uint8_t {
    Int32,  // enumerations too
    UInt32,
    Int64,
    Bool,
    Float,
    Double,
    String,   // texts and bytes
    Message,  // std::shared_ptr<M>, null when absent
    // std::vector of the above
    Int32List,
    Int64List,
    BoolList,
    FloatList,
    StringList,
    MessageList,
    // OrderedMap<int32_t, ...>
    Int32Map,
    Int64Map,
};

struct SubMessage;

struct Field {
    std::string_view name;
    uint16_t number;
    uint16_t offset;  // of the field within its message
    FieldKind kind;
    bool isSecret = false;
    const SubMessage* sub = nullptr;  // of a message or a list of messages
};

// A message class as data.
struct MessageType {
    std::string_view name;
    std::span<const Field> fields;  // in ascending number
    std::shared_ptr<Message> (*Make)();

    const Field* Find(std::string_view name) const;
};

// Null when no message has this name.
const MessageType* FindMessageType(std::string_view name);

// Keeps a pointer to a static table of messages, one table per module.
struct MessageRegistration {
    explicit MessageRegistration(std::span<const MessageType* const> types);
    static const std::vector<std::span<const MessageType* const>>& All();
};

// How fields that hold messages of one class are reached without knowing that class. `holder` is the address of a
// std::shared_ptr<M>, `list` that of a std::vector of them.
struct SubMessage {
    const MessageType& type;
    const Message* (*Get)(const void* holder);
    Message* (*Open)(void* holder);  // makes the message when it is absent
    std::shared_ptr<Message> (*Share)(const void* holder);
    void (*Assign)(void* holder, std::shared_ptr<Message> message);  // of this very class, or null
    size_t (*Count)(const void* list);
    const void* (*Element)(const void* list, size_t index);
    void* (*Append)(void* list);  // the new element's holder, still null
};

template <class M>
struct Holder {
    using One = std::shared_ptr<M>;
    using List = std::vector<One>;

    static const Message* Get(const void* holder) { return static_cast<const One*>(holder)->get(); }
    static Message* Open(void* at) {
        One& holder = *static_cast<One*>(at);
        if (!holder) holder = std::make_shared<M>();
        return holder.get();
    }
    static std::shared_ptr<Message> Share(const void* holder) { return *static_cast<const One*>(holder); }
    static void Assign(void* holder, std::shared_ptr<Message> message) {
        *static_cast<One*>(holder) = std::static_pointer_cast<M>(std::move(message));
    }
    static size_t Count(const void* list) { return static_cast<const List*>(list)->size(); }
    static const void* Element(const void* list, size_t index) { return &(*static_cast<const List*>(list))[index]; }
    static void* Append(void* list) { return &static_cast<List*>(list)->emplace_back(); }

    static constexpr SubMessage kAccess = {M::kType, Get, Open, Share, Assign, Count, Element, Append};
};

template <class M>
std::shared_ptr<Message> MakeMessage() {
    return std::make_shared<M>();
}

// A field's value, or one element of a list, for code that knows fields only by name. Empty: no such field or element.
// A sub-message comes shared, so that changing it changes the message; an absent one is a null pointer.
using FieldValue = std::variant<std::monostate, bool, int64_t, double, std::string, std::shared_ptr<Message>>;

// The number of elements of a list or map, 1 for any other field, 0 when there is no such field.
size_t CountField(const Message& message, std::string_view name);
// An element of a map is the value under that position.
FieldValue ReadField(const Message& message, std::string_view name, size_t index = 0);
// Numbers are converted to the field's type. An index of the list's size appends to it; maps are not written this way.
// False when the field is missing or holds something else.
bool WriteField(Message& message, std::string_view name, const FieldValue& value, size_t index = 0);

}  // namespace Msg
