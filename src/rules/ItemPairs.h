#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// What tables write as "101001-500,101002-3": items and how many of each.
struct ItemPair {
    int id = 0;
    int64_t count = 0;
    bool operator==(const ItemPair&) const = default;
};

// Parts that are no pair are left out; an id without a count counts once.
std::vector<ItemPair> ParsePairs(std::string_view text);
// Groups of pairs: "101-1,102-1|103-5".
std::vector<std::vector<ItemPair>> ParsePairGroups(std::string_view text);
// The numbers of "3,5,8", whatever stands between them.
std::vector<int64_t> ParseNumbers(std::string_view text);

}  // namespace VurHotfixRunTime
