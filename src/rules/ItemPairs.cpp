#include "rules/ItemPairs.h"

#include <charconv>

#include "rules/Split.h"

namespace VurHotfixRunTime {

std::vector<int64_t> ParseNumbers(std::string_view text) {
    std::vector<int64_t> numbers;
    for (const char* at = text.data(); at < text.data() + text.size();) {
        int64_t number = 0;
        const auto [end, error] = std::from_chars(at, text.data() + text.size(), number);
        if (error == std::errc()) numbers.push_back(number);
        at = std::max(end, at + 1);
        while (error == std::errc() && at < text.data() + text.size() && *at == '-') ++at;  // skips "-" between numbers
    }
    return numbers;
}

std::vector<ItemPair> ParsePairs(std::string_view text) {
    std::vector<ItemPair> pairs;
    for (const std::string_view part : Split(text, ',')) {
        const auto numbers = ParseNumbers(part);
        if (numbers.empty()) continue;
        pairs.push_back({static_cast<int>(numbers[0]), numbers.size() > 1 ? numbers[1] : 1});
    }
    return pairs;
}

std::vector<std::vector<ItemPair>> ParsePairGroups(std::string_view text) {
    std::vector<std::vector<ItemPair>> groups;
    for (const std::string_view group : Split(text, '|')) groups.push_back(ParsePairs(group));
    return groups;
}

}  // namespace VurHotfixRunTime
