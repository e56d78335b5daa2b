#include "framework/registry/Registry.h"

#include <deque>
#include <typeindex>

namespace VurHotfixFramework {

namespace {

struct Types {
    std::deque<TypeDescriptor> all;
    std::unordered_map<std::string, const TypeDescriptor*> byName;
    std::unordered_map<std::string, const TypeDescriptor*> byShortName;  // null for a name that several classes have
    std::unordered_map<std::type_index, const TypeDescriptor*> byType;
};

Types& TheTypes() {
    static Types types;
    return types;
}

std::string_view OwnName(std::string_view name) { return name.substr(name.find_last_of(".+") + 1); }

template <class Map, class Key>
const TypeDescriptor* FindIn(const Map& map, const Key& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : found->second;
}

// Converts an object to the base that isBase accepts, as far as the bases are described; null without one.
template <class IsBase>
void* Upcast(void* object, const std::type_info* type, IsBase isBase) {
    while (object && type && !isBase(*type)) {
        const TypeDescriptor* at = Registry::Find(*type);
        object = at && at->toBase ? at->toBase(object) : nullptr;
        type = at ? at->base : nullptr;
    }
    return type ? object : nullptr;
}

}  // namespace

const TypeDescriptor::Field* TypeDescriptor::FindField(std::string_view field) const {
    const auto found = std::ranges::find(fields, field, &Field::name);
    return found == fields.end() ? nullptr : &*found;
}

const TypeDescriptor::Operation* TypeDescriptor::FindOperation(std::string_view operation, size_t arguments) const {
    for (const Operation& one : operations)
        if (one.name == operation && one.arguments == arguments) return &one;
    return nullptr;
}

TypeDescriptor& Registry::Add(TypeDescriptor type) {
    Types& types = TheTypes();
    TypeDescriptor& added = types.all.emplace_back(std::move(type));
    types.byName[added.name] = &added;
    types.byType[*added.type] = &added;
    const auto [place, isNew] = types.byShortName.try_emplace(std::string(OwnName(added.name)), &added);
    if (!isNew) place->second = nullptr;
    return added;
}

const TypeDescriptor* Registry::Find(std::string_view name) {
    const std::string key(name);
    const TypeDescriptor* full = FindIn(TheTypes().byName, key);
    return full ? full : FindIn(TheTypes().byShortName, key);
}

const TypeDescriptor* Registry::Find(const std::type_info& type) {
    return FindIn(TheTypes().byType, std::type_index(type));
}

bool Registry::IsA(const TypeDescriptor& type, const std::type_info& base) {
    for (const TypeDescriptor* at = &type; at; at = at->base ? Find(*at->base) : nullptr)
        if (*at->type == base || (at->base && *at->base == base)) return true;
    return false;
}

std::vector<const TypeDescriptor*> Registry::AllOf(const std::type_info& base) {
    std::vector<const TypeDescriptor*> found;
    for (const TypeDescriptor& type : TheTypes().all)
        if (IsA(type, base)) found.push_back(&type);
    return found;
}

void* Registry::As(void* object, const std::type_info* type, const std::type_info& base) {
    return Upcast(object, type, [&base](const std::type_info& at) { return at == base; });
}

// Finds the base by its type's name: a pointer's type is named "P" and the name of what it points to.
void* Registry::AsPointed(void* object, const std::type_info* type, const std::type_info& pointer) {
    const std::string_view pointed = std::string_view(pointer.name()).substr(1);
    return Upcast(object, type, [pointed](const std::type_info& at) { return at.name() == pointed; });
}

bool Registry::Set(const Instance& instance, std::string_view field, const Value& value) {
    void* object = instance.object;
    for (const TypeDescriptor* at = Find(*instance.type); at && object; at = at->base ? Find(*at->base) : nullptr) {
        if (const TypeDescriptor::Field* found = at->FindField(field)) {
            found->set(object, value);
            return true;
        }
        object = at->toBase ? at->toBase(object) : nullptr;
    }
    return false;
}

}  // namespace VurHotfixFramework
