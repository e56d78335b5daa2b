#include "element/core/Object.h"

namespace ElementFramework {

static const auto sType = Describe<Object>().Field("InstanceID", &Object::InstanceID).Field("name", &Object::name);

std::string Object::Path() const {
    std::string path;
    for (const Object* at = this; at; at = at->parent) {
        if (at != this) path += "<-";
        path += at->name.empty() ? std::string(VurHotfixFramework::ShortName(typeid(*at))) : at->name;
    }
    return path;
}

}  // namespace ElementFramework
