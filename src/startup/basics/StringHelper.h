#pragma once
#include "engine/Format.h"

// Texts are UTF-8 everywhere, so turning them into UTF-8 only copies their bytes.
class StringHelper {
public:
    static std::vector<uint8_t> ToUtf8(std::string_view text) { return {text.begin(), text.end()}; }
    static std::vector<uint8_t> ToByteArray(std::string_view text) { return ToUtf8(text); }
    // Returns 10 and 255 for "0aFF". Throws std::invalid_argument for a text that is not hexadecimal.
    static std::vector<uint8_t> HexToBytes(std::string_view hex);
    static std::optional<int> ToNumber(std::string_view text);  // none when the text is no whole number, or too large
    template <class... T>
    static std::string Fmt(std::string_view format, const T&... arguments) {
        return engine::Format(format, arguments...);
    }
    // Returns "1,2,3,": every item is followed by a comma.
    template <class List>
    static std::string ListToString(const List& list) {
        std::string text;
        for (const auto& item : list) text += engine::FormatValue(item).Text() + ",";
        return text;
    }
};
