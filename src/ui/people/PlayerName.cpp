/*
 * Measures and checks typed names character by character.
 */
#include "ui/people/PlayerName.h"

#include "engine/ui/TextLayout.h"

namespace VurHotfixRunTime {

// The width is tested before a character is taken: at 11 a Chinese one still fits and gives 13,
// while six Chinese characters stop at 12.
std::string CutName(const std::string& name) {
    int width = 0;
    std::string_view rest = name;
    while (!rest.empty() && width <= 11) width += engine::TakeCharacter(rest) > 0x7F ? 2 : 1;
    return name.substr(0, name.size() - rest.size());
}

// An empty name passes.
bool IsPlainName(std::string_view name) {
    while (!name.empty()) {
        const char32_t one = engine::TakeCharacter(name);
        const bool isLatin = one <= 0x7F && std::isalnum(static_cast<int>(one));
        if (!isLatin && (one < U'一' || one > U'龥')) return false;
    }
    return true;
}

}  // namespace VurHotfixRunTime
