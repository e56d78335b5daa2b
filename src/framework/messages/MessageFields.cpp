// Reads and writes fields by their names, for scripts, and turns messages into JSON for logs.
#include <nlohmann/json.hpp>

#include "framework/messages/MessageType.h"
#include "startup/basics/Dictionary.h"

namespace Msg {
namespace {

using Json = nlohmann::ordered_json;

template <class T>
T& As(void* at) {
    return *static_cast<T*>(at);
}
template <class T>
const T& As(const void* at) {
    return *static_cast<const T*>(at);
}

const void* Place(const Message& message, const Field& field) {
    return reinterpret_cast<const char*>(&message) + field.offset;
}
void* Place(Message& message, const Field& field) { return reinterpret_cast<char*>(&message) + field.offset; }

bool IsMap(FieldKind kind) { return kind == FieldKind::Int32Map || kind == FieldKind::Int64Map; }
bool IsList(FieldKind kind) { return kind >= FieldKind::Int32List && !IsMap(kind); }

size_t Count(const Field& field, const void* at) {
    switch (field.kind) {
        case FieldKind::Int32List: return As<std::vector<int32_t>>(at).size();
        case FieldKind::Int64List: return As<std::vector<int64_t>>(at).size();
        case FieldKind::BoolList: return As<std::vector<bool>>(at).size();
        case FieldKind::FloatList: return As<std::vector<float>>(at).size();
        case FieldKind::StringList: return As<std::vector<std::string>>(at).size();
        case FieldKind::MessageList: return field.messages->Count(at);
        case FieldKind::Int32Map: return As<Dictionary<int32_t, int32_t>>(at).Count();
        case FieldKind::Int64Map: return As<Dictionary<int32_t, int64_t>>(at).Count();
        default: return 1;
    }
}

FieldValue Read(const Field& field, const void* at, size_t index) {
    switch (field.kind) {
        case FieldKind::Int32: {
            int32_t value;
            std::memcpy(&value, at, sizeof value);
            return int64_t(value);
        }
        case FieldKind::UInt32: return int64_t(As<uint32_t>(at));
        case FieldKind::Int64: return As<int64_t>(at);
        case FieldKind::Bool: return As<bool>(at);
        case FieldKind::Float: return double(As<float>(at));
        case FieldKind::Double: return As<double>(at);
        case FieldKind::String: return As<std::string>(at);
        case FieldKind::Int32List: return int64_t(As<std::vector<int32_t>>(at)[index]);
        case FieldKind::Int64List: return As<std::vector<int64_t>>(at)[index];
        case FieldKind::BoolList: return bool(As<std::vector<bool>>(at)[index]);
        case FieldKind::FloatList: return double(As<std::vector<float>>(at)[index]);
        case FieldKind::StringList: return As<std::vector<std::string>>(at)[index];
        case FieldKind::Message:
        case FieldKind::MessageList: return field.messages->Get(at, index);
        case FieldKind::Int32Map: return int64_t(As<Dictionary<int32_t, int32_t>>(at).EntryAt(index).second);
        case FieldKind::Int64Map: return As<Dictionary<int32_t, int64_t>>(at).EntryAt(index).second;
    }
    return {};
}

// Returns the value as T; none when T cannot hold it. Numbers, true and false are converted to each other.
template <class T>
std::optional<T> Converted(const FieldValue& value) {
    if constexpr (std::is_same_v<T, std::string>) {
        if (auto* text = std::get_if<std::string>(&value)) return *text;
    } else if (auto* flag = std::get_if<bool>(&value)) {
        return T(*flag);
    } else if (auto* whole = std::get_if<int64_t>(&value)) {
        if constexpr (std::is_same_v<T, bool>)
            return *whole != 0;
        else if constexpr (std::is_floating_point_v<T>)
            return T(*whole);
        else if (std::in_range<T>(*whole))
            return T(*whole);
    } else if (auto* number = std::get_if<double>(&value)) {
        if constexpr (std::is_floating_point_v<T>)
            return T(*number);
        else if (std::trunc(*number) == *number && std::abs(*number) < 0x1p62)
            return Converted<T>(int64_t(*number));
    }
    return {};
}

template <class T>
bool Set(void* at, const FieldValue& value) {
    auto converted = Converted<T>(value);
    if (converted) std::memcpy(at, &*converted, sizeof(T));
    return converted.has_value();
}

template <class T>
bool SetElement(void* at, size_t index, const FieldValue& value) {
    auto& list = As<std::vector<T>>(at);
    auto converted = Converted<T>(value);
    if (!converted || index > list.size()) return false;
    if (index == list.size()) list.emplace_back();
    list[index] = std::move(*converted);
    return true;
}

bool Write(const Field& field, void* at, size_t index, const FieldValue& value) {
    switch (field.kind) {
        case FieldKind::Int32: return Set<int32_t>(at, value);
        case FieldKind::UInt32: return Set<uint32_t>(at, value);
        case FieldKind::Int64: return Set<int64_t>(at, value);
        case FieldKind::Bool: return Set<bool>(at, value);
        case FieldKind::Float: return Set<float>(at, value);
        case FieldKind::Double: return Set<double>(at, value);
        case FieldKind::String: {
            auto* text = std::get_if<std::string>(&value);
            if (text) As<std::string>(at) = *text;
            return text;
        }
        case FieldKind::Int32List: return SetElement<int32_t>(at, index, value);
        case FieldKind::Int64List: return SetElement<int64_t>(at, index, value);
        case FieldKind::BoolList: return SetElement<bool>(at, index, value);
        case FieldKind::FloatList: return SetElement<float>(at, index, value);
        case FieldKind::StringList: return SetElement<std::string>(at, index, value);
        case FieldKind::Message:
        case FieldKind::MessageList: {
            auto* message = std::get_if<std::shared_ptr<Message>>(&value);
            if (!message || (*message && &(*message)->GetType() != &field.messages->type)) return false;
            if (field.kind == FieldKind::MessageList && (!*message || index > field.messages->Count(at))) return false;
            field.messages->Set(at, index, *message);
            return true;
        }
        default: return false;
    }
}

Json ToJson(const Message& message);

Json ToJson(const FieldValue& value) {
    return std::visit(
        []<class T>(const T& held) -> Json {
            if constexpr (std::is_same_v<T, std::monostate>)
                return nullptr;
            else if constexpr (std::is_same_v<T, std::shared_ptr<Message>>)
                return held ? ToJson(*held) : Json();
            else
                return held;
        },
        value);
}

template <class Value>
Json ToJson(const Dictionary<int32_t, Value>& map) {
    Json object = Json::object();
    for (auto& [key, value] : map) object[std::to_string(key)] = value;
    return object;
}

bool IsDefault(const FieldValue& value) {
    return std::visit([]<class T>(const T& held) { return held == T{}; }, value);
}

Json ToJson(const Message& message) {
    Json object = Json::object();
    for (const Field& field : message.GetType().fields) {
        const void* at = Place(message, field);
        size_t count = Count(field, at);
        if (count == 0 || (count == 1 && field.kind < FieldKind::Int32List && IsDefault(Read(field, at, 0)))) continue;
        Json& text = object[std::string(field.name)];
        if (field.isSecret) {
            text = "***";
        } else if (field.kind == FieldKind::Int32Map) {
            text = ToJson(As<Dictionary<int32_t, int32_t>>(at));
        } else if (field.kind == FieldKind::Int64Map) {
            text = ToJson(As<Dictionary<int32_t, int64_t>>(at));
        } else if (IsList(field.kind)) {
            for (size_t i = 0; i < count; i++) text.push_back(ToJson(Read(field, at, i)));
        } else {
            text = ToJson(Read(field, at, 0));
        }
    }
    return object;
}

}  // namespace

const MessageType* FindMessageType(std::string_view name) {
    static const auto types = [] {
        std::unordered_map<std::string_view, const MessageType*> byName;
        for (const auto* table : MessageRegistration::All()) {
            for (auto* type : table->types) byName.emplace(type->name, type);
        }
        return byName;
    }();
    auto found = types.find(name);
    return found == types.end() ? nullptr : found->second;
}

const Field* MessageType::Find(std::string_view name) const {
    auto found = std::ranges::find(fields, name, &Field::name);
    return found == fields.end() ? nullptr : &*found;
}

size_t CountField(const Message& message, std::string_view name) {
    const Field* field = message.GetType().Find(name);
    return field ? Count(*field, Place(message, *field)) : 0;
}

FieldValue ReadField(const Message& message, std::string_view name, size_t index) {
    const Field* field = message.GetType().Find(name);
    if (!field || index >= Count(*field, Place(message, *field))) return {};
    return Read(*field, Place(message, *field), index);
}

bool WriteField(Message& message, std::string_view name, const FieldValue& value, size_t index) {
    const Field* field = message.GetType().Find(name);
    return field && Write(*field, Place(message, *field), index, value);
}

std::string Message::ToJson() const {
    return Msg::ToJson(*this).dump(-1, ' ', false, Json::error_handler_t::replace);  // texts may be no valid UTF-8
}

}  // namespace Msg
