#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Returns a number's Chinese character: "七" for 7. Numbers above ten stay digits.
inline std::string Numeral(int number) {
    constexpr std::array kNumerals{"零", "一", "二", "三", "四", "五", "六", "七", "八", "九", "十"};
    const bool isNamed = number >= 0 && number < std::ssize(kNumerals);
    return isNamed ? kNumerals[static_cast<size_t>(number)] : std::to_string(number);
}

}  // namespace VurHotfixRunTime
