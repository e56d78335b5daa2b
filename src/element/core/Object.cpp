#include "element/core/Object.h"

#include <random>

#include "framework/Registry.h"

namespace ElementFramework {

static const auto sType =
    VurHotfixFramework::Describe<Object>().Field("InstanceID", &Object::InstanceID).Field("name", &Object::name);

Object::Object() {
    static std::mt19937 sRandom{std::random_device{}()};
    InstanceID = static_cast<int>(sRandom());
}

std::string Object::Name() const {
    return name.empty() ? std::string(VurHotfixFramework::ShortName(typeid(*this))) : name;
}

Object* Object::GetRoot() {
    Object* at = this;
    while (at->parent) at = at->parent;
    return at;
}

}  // namespace ElementFramework
