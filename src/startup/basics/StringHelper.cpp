/*
 * Parses text with std::from_chars, which accepts no leading blanks or plus sign; a result counts
 * only when the parse used up all its characters.
 */
#include "startup/basics/StringHelper.h"

#include <charconv>

std::vector<uint8_t> StringHelper::HexToBytes(std::string_view hex) {
    if (hex.size() % 2)
        throw std::invalid_argument(Fmt("The binary key cannot have an odd number of digits: {0}", hex));
    std::vector<uint8_t> bytes(hex.size() / 2);
    for (size_t i = 0; i < bytes.size(); ++i) {
        const char* digits = hex.data() + 2 * i;
        // For "0g" the parse succeeds but stops after one digit, which only the end pointer shows.
        if (std::from_chars(digits, digits + 2, bytes[i], 16).ptr != digits + 2)
            throw std::invalid_argument(Fmt("not hexadecimal: {0}", hex));
    }
    return bytes;
}

std::optional<int> StringHelper::ToNumber(std::string_view text) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}
