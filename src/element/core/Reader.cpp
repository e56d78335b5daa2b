#include "element/core/Reader.h"

#include <nlohmann/json.hpp>

#include "element/core/Element.h"

namespace ElementFramework {

using nlohmann::json;
using VurHotfixFramework::Instance, VurHotfixFramework::Registry, VurHotfixFramework::TypeDescriptor;

namespace {

constexpr size_t kDeepest = 64;

// The object as the class of whoever asks, down its bases.
template <class T>
T* As(void* object, const TypeDescriptor& type) {
    return static_cast<T*>(Registry::As(object, type.type, typeid(T)));
}

}  // namespace

Reader::Value Reader::ReadWhole(const json& object) {
    try {
        Value whole = ReadValue(object, nullptr);
        Connect();
        return whole;
    } catch (const std::exception& error) {
        std::string place;
        for (const std::string& step : mPlace) place += "/" + step;
        throw std::runtime_error(place + ": " + error.what());
    }
}

Reader::Value Reader::ReadValue(const json& value, Object* holder) {
    if (mPlace.size() > kDeepest) throw std::invalid_argument("too deep");
    if (value.is_boolean()) return value.get<bool>();
    if (value.is_number_integer()) return value.get<int64_t>();
    if (value.is_number()) return value.get<double>();
    if (value.is_string()) return value.get<std::string>();
    if (value.is_array()) return ReadList(value, holder);
    if (value.is_null()) return {};
    return ReadObject(value, holder);
}

Reader::Value Reader::ReadList(const json& list, Object* holder) {
    std::vector<Value> items;
    for (const json& item : list) {
        mPlace.push_back(std::to_string(items.size()));
        items.push_back(ReadValue(item, holder));
        mPlace.pop_back();
    }
    return VurHotfixFramework::ToValue(items);
}

Reader::Value Reader::ReadObject(const json& object, Object* holder) {
    const std::string name = object.at("type").get<std::string>();
    const json& values = object.at("value");
    if (values.is_array()) return ReadList(values, holder);
    const TypeDescriptor* type = Registry::Find(name);
    const bool isObject = type && Registry::IsA(*type, typeid(Object));
    if (!isObject && !(type && Registry::IsA(*type, typeid(PlainValue))))
        throw std::invalid_argument("no class " + name);
    if (!type->make) throw std::invalid_argument(name + " is only a base");
    void* made = type->make();
    if (!isObject) {
        const std::shared_ptr<PlainValue> plain(As<PlainValue>(made, *type));
        Fill(*type, made, values, holder);
        return Instance{made, type->type, plain};
    }
    const std::shared_ptr<Object> whole(As<Object>(made, *type));
    whole->parent = holder;
    if (auto* variable = dynamic_cast<Variable*>(whole.get())) mShared.push_back(variable);
    Fill(*type, made, values, whole.get());
    return Instance{made, type->type, whole};
}

// A field of a base counts as the class's own; what the file says of none is left as it was made.
void Reader::Fill(const TypeDescriptor& type, void* object, const json& values, Object* holder) {
    if (type.base && type.toBase)
        if (const TypeDescriptor* base = Registry::Find(*type.base)) Fill(*base, type.toBase(object), values, holder);
    for (const auto& field : type.fields) {
        const auto found = values.find(field.name);
        if (found == values.end() || found->is_null()) continue;
        mPlace.push_back(field.name);
        field.set(object, ReadValue(*found, holder));
        mPlace.pop_back();
    }
}

// The file names the element's variable by its number.
void Reader::Connect() const {
    for (Variable* variable : mShared) {
        const Element* element = variable->Share ? variable->GetRootForType<Element>() : nullptr;
        if (!element) continue;
        for (const auto& own : element->mVariables)
            if (own->InstanceID == variable->Share->InstanceID) {
                variable->Share = own;
                break;
            }
    }
}

}  // namespace ElementFramework
