#pragma once
#include "standard.h"

namespace VurBaseFramework {

using StaticMethod = std::function<void()>;

// Finds functions of the game layer, of which the start-up layer knows only the names. The entry type registers itself:
//
//     const HotFixHelper::EntryType sEntry("VurHotfixRunTime.GameEntry", {{"Initialize", &GameEntry::Initialize},
//     ...});
class HotFixHelper {
public:
    using Methods = std::map<std::string, StaticMethod, std::less<>>;
    struct EntryType {
        EntryType(std::string name, Methods methods);
    };
    // Finds a function; throws std::runtime_error when there is no such type or method: a fault of the build.
    static StaticMethod FindMethod(std::string_view type, std::string_view method);

private:
    static std::map<std::string, Methods, std::less<>>& Types();
};

}  // namespace VurBaseFramework
