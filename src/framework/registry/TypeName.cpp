#include "framework/registry/TypeName.h"

#include <atomic>
#include <typeindex>

#include "startup/basics/Utility.h"

namespace VurHotfixFramework {

const std::string& FullName(const std::type_info& type) {
    static std::mutex lock;
    static std::unordered_map<std::type_index, std::string> names;
    const std::lock_guard guard(lock);
    auto [entry, isNew] = names.try_emplace(type);
    if (isNew) entry->second = Utility::Text::GetFullName(type);
    return entry->second;
}

std::string_view ShortName(const std::type_info& type) {
    const std::string_view name = FullName(type);
    return name.substr(name.find_last_of('.', name.find('<')) + 1);
}

int NextTypeNumber() {
    static std::atomic<int> last = 0;
    return ++last;
}

}  // namespace VurHotfixFramework
