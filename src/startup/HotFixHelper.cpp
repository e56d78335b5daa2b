#include "startup/HotFixHelper.h"

#include "engine/Format.h"

namespace VurBaseFramework {

std::map<std::string, HotFixHelper::Methods, std::less<>>& HotFixHelper::Types() {
    static std::map<std::string, Methods, std::less<>> types;
    return types;
}

HotFixHelper::EntryType::EntryType(std::string name, Methods methods) { Types()[std::move(name)] = std::move(methods); }

StaticMethod HotFixHelper::FindMethod(std::string_view type, std::string_view method) {
    const auto found = Types().find(type);
    if (found != Types().end())
        if (const auto at = found->second.find(method); at != found->second.end()) return at->second;
    throw std::runtime_error(engine::Format("the game layer lacks {0}.{1}", type, method));
}

}  // namespace VurBaseFramework
