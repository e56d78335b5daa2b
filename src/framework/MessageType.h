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

struct Field {
    std::string_view name;
    uint16_t number;
    uint16_t offset;  // of the field within its message
    FieldKind kind;
    bool isSecret = false;
    const MessageType* type = nullptr;  // of the sub-messages
};

// A message class as data: its name, its fields in ascending number, and how fields that hold it are reached without
// knowing the class. `holder` is the address of a std::shared_ptr<M>, `list` that of a std::vector of them.
struct MessageType {
    std::string_view name;
    std::span<const Field> fields;

    std::shared_ptr<Message> (*Make)();
    const Message* (*Get)(const void* holder);
    Message* (*Open)(void* holder);  // makes the message when it is absent
    std::shared_ptr<Message> (*Share)(const void* holder);
    void (*Assign)(void* holder, std::shared_ptr<Message> message);  // of this very type, or null
    size_t (*Count)(const void* list);
    const void* (*Element)(const void* list, size_t index);
    void* (*Append)(void* list);  // the new element's holder, still null

    const Field* Find(std::string_view name) const;
};

template <class M>
constexpr MessageType DescribeMessage(std::string_view name, std::span<const Field> fields) {
    using Holder = std::shared_ptr<M>;
    using List = std::vector<Holder>;
    return {
        .name = name,
        .fields = fields,
        .Make = []() -> std::shared_ptr<Message> { return std::make_shared<M>(); },
        .Get = [](const void* holder) -> const Message* { return static_cast<const Holder*>(holder)->get(); },
        .Open = [](void* at) -> Message* {
            auto& holder = *static_cast<Holder*>(at);
            if (!holder) holder = std::make_shared<M>();
            return holder.get();
        },
        .Share = [](const void* holder) -> std::shared_ptr<Message> { return *static_cast<const Holder*>(holder); },
        .Assign = [](void* holder, std::shared_ptr<Message> message) {
            *static_cast<Holder*>(holder) = std::static_pointer_cast<M>(std::move(message));
        },
        .Count = [](const void* list) { return static_cast<const List*>(list)->size(); },
        .Element = [](const void* list, size_t index) -> const void* { return &(*static_cast<const List*>(list))[index]; },
        .Append = [](void* list) -> void* { return &static_cast<List*>(list)->emplace_back(); },
    };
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
