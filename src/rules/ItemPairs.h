#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// One entry of a table's text such as "101001-500,101002-3": an item and its count.
struct ItemPair {
    int id = 0;
    int64_t count = 0;
    bool operator==(const ItemPair&) const = default;
};

// Reads "101001-500,101002-3"; leaves out parts that are no pair. An id without a count counts once.
std::vector<ItemPair> ParsePairs(std::string_view text);
// Reads groups of pairs: "101-1,102-1|103-5".
std::vector<std::vector<ItemPair>> ParsePairGroups(std::string_view text);
// Returns the numbers of "3,5,8", whatever separates them.
std::vector<int64_t> ParseNumbers(std::string_view text);

}  // namespace VurHotfixRunTime
