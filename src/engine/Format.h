#pragma once
#include "standard.h"

namespace engine {

template <class T>
concept WholeNumber = std::is_integral_v<T> || std::is_enum_v<T>;

// One argument of a text with indexed placeholders.
class FormatValue {
public:
    FormatValue(bool value) : mValue(std::string_view(value ? "True" : "False")) {}
    template <WholeNumber T>
    FormatValue(T value) : mValue(static_cast<int64_t>(value)) {}
    FormatValue(float value) : mValue(value) {}
    FormatValue(double value) : mValue(value) {}
    FormatValue(const char* value) : mValue(std::string_view(value ? value : "")) {}
    FormatValue(std::string_view value) : mValue(value) {}
    FormatValue(const std::string& value) : mValue(std::string_view(value)) {}

    std::string Text(std::string_view pattern = {}) const;

private:
    std::variant<int64_t, float, double, std::string_view> mValue;
};

// Fills "{0}", "{1:D2}", "{0:f3}", "{0:00}" ... from the arguments. Texts come from tables, so a placeholder
// without an argument stays in the text as it stands. "{{" and "}}" give single braces.
std::string FormatText(std::string_view format, std::span<const FormatValue> arguments);

template <class... T>
std::string Format(std::string_view format, const T&... arguments) {
    const std::array<FormatValue, sizeof...(T)> values{FormatValue(arguments)...};
    return FormatText(format, values);
}

// Write whole numbers without decimals, others with up to 7 digits, or 15 for a double; halves round to even.
std::string ToText(float value);
std::string ToText(double value);

}  // namespace engine
