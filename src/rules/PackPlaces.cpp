#include "rules/PackPlaces.h"

namespace VurHotfixRunTime::PackPlaces {

namespace {
constexpr int kOfEverybody = 16;
constexpr std::array<int, std::tuple_size_v<Cards>> kOfCards{4, 2, 4, 6};
}  // namespace

int Count(const Cards& cards) {
    int count = kOfEverybody;
    for (size_t card = 0; card < cards.size(); ++card)
        if (cards[card]) count += kOfCards[card];
    return count;
}

int CardOf(int place, int count, const Cards& cards) {
    constexpr int kForEver = 3;
    int end = kOfEverybody;
    if (place < end || place >= count) return -1;
    for (int card = 0; card < kForEver; ++card) {
        if (!cards[static_cast<size_t>(card)]) continue;
        end += kOfCards[static_cast<size_t>(card)];
        if (place < end) return card;
    }
    return cards[kForEver] ? kForEver : -1;
}

}  // namespace VurHotfixRunTime::PackPlaces
