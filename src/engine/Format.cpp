#include "engine/Format.h"

#include <fmt/format.h>

#include <charconv>

namespace engine {

namespace {

bool ConsistsOf(std::string_view text, std::string_view letters) {
    return !text.empty() && text.find_first_not_of(letters) == std::string_view::npos;
}

// Writes a number by a pattern such as "00", "0.0" or "0.##": each 0 is a digit that always stands, each # one more
// decimal if there is one.
std::string ByPicture(double value, std::string_view picture) {
    const size_t point = picture.find('.');
    const std::string_view whole = picture.substr(0, point);
    const std::string_view decimals = point == std::string_view::npos ? std::string_view() : picture.substr(point + 1);
    std::string text = fmt::format("{:.{}f}", std::abs(value), decimals.size());
    const size_t needed = static_cast<size_t>(std::count(decimals.begin(), decimals.end(), '0'));
    if (!decimals.empty()) {
        size_t spare = decimals.size() - needed;
        while (spare-- > 0 && text.back() == '0') text.pop_back();
        if (text.back() == '.') text.pop_back();
    }
    const size_t digits = std::min(text.find('.'), text.size());
    const size_t wanted = static_cast<size_t>(std::count(whole.begin(), whole.end(), '0'));
    if (digits < wanted) text.insert(0, wanted - digits, '0');
    return value < 0 ? "-" + text : text;
}

// Writes the number with this many significant digits, halves to even, and no zeros behind the last decimal.
std::string Shortest(double value, int digits) {
    if (!std::isfinite(value) || std::abs(value) >= 1e15) return fmt::format("{}", value);
    const int whole = value == 0 ? 1 : static_cast<int>(std::floor(std::log10(std::abs(value)))) + 1;
    std::string text = fmt::format("{:.{}f}", value, std::clamp(digits - whole, 0, 20));
    if (text.find('.') != std::string::npos) {
        text.erase(text.find_last_not_of('0') + 1);
        if (text.back() == '.') text.pop_back();
    }
    return text == "-0" ? "0" : text;
}

}  // namespace

std::string ToText(float value) { return Shortest(static_cast<double>(value), 7); }
std::string ToText(double value) { return Shortest(value, 15); }

std::string FormatValue::Text(std::string_view pattern) const {
    if (const auto* text = std::get_if<std::string_view>(&mValue)) return std::string(*text);
    const auto* whole = std::get_if<int64_t>(&mValue);
    const auto* single = std::get_if<float>(&mValue);
    const double number = whole ? static_cast<double>(*whole) : single ? *single : std::get<double>(mValue);
    if (!pattern.empty()) {
        const char kind = static_cast<char>(std::toupper(pattern[0]));
        int places = kind == 'D' ? 1 : 2;
        std::from_chars(pattern.data() + 1, pattern.data() + pattern.size(), places);
        places = std::clamp(places, 0, 50);
        if (kind == 'D' && whole) return fmt::format("{:0{}}", *whole, places + (*whole < 0 ? 1 : 0));
        if (kind == 'F') return fmt::format("{:.{}f}", number, places);
        if (kind == 'X' && whole) return fmt::format("{:0{}X}", *whole, pattern.size() > 1 ? places : 1);
        if (ConsistsOf(pattern, "0#.")) return ByPicture(number, pattern);
    }
    if (whole) return fmt::format("{}", *whole);
    return single ? ToText(*single) : ToText(std::get<double>(mValue));
}

std::string FormatText(std::string_view format, std::span<const FormatValue> arguments) {
    std::string text;
    text.reserve(format.size() + arguments.size() * 8);
    for (size_t at = 0; at < format.size();) {
        const char letter = format[at];
        const bool doubled = at + 1 < format.size() && format[at + 1] == letter;
        if ((letter == '{' || letter == '}') && doubled) {
            text += letter;
            at += 2;
            continue;
        }
        const size_t end = letter == '{' ? format.find('}', at) : std::string_view::npos;
        if (end != std::string_view::npos) {
            const std::string_view inside = format.substr(at + 1, end - at - 1);
            size_t index = 0;
            const auto [rest, error] = std::from_chars(inside.data(), inside.data() + inside.size(), index);
            const bool ends = rest == inside.data() + inside.size() || *rest == ':';
            if (error == std::errc() && ends && index < arguments.size()) {
                const size_t colon = inside.find(':');
                text += arguments[index].Text(colon == std::string_view::npos ? "" : inside.substr(colon + 1));
                at = end + 1;
                continue;
            }
        }
        text += letter;
        ++at;
    }
    return text;
}

}  // namespace engine
