#include "framework/TypeName.h"

#include <cxxabi.h>

#include <atomic>
#include <typeindex>

namespace VurHotfixFramework {

namespace {

std::string Readable(const std::type_info& type) {
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                      std::free);
    std::string name;
    for (const char* at = status == 0 ? text.get() : type.name(); *at; ++at) {
        const bool isSeparator = at[0] == ':' && at[1] == ':';
        name += isSeparator ? '.' : *at;
        if (isSeparator) ++at;
    }
    return name;
}

}  // namespace

const std::string& FullName(const std::type_info& type) {
    static std::mutex lock;
    static std::unordered_map<std::type_index, std::string> names;
    const std::lock_guard guard(lock);
    auto [entry, isNew] = names.try_emplace(type);
    if (isNew) entry->second = Readable(type);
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
