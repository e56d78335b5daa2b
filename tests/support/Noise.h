#pragma once
#include <random>
#include <string>

// Returns random bytes of a message: fields of all numbers and kinds, some of them messages again. Small values are
// frequent, so that they match ids that exist.
inline std::string Noise(std::mt19937& dice, int depth) {
    const auto roll = [&](unsigned below) { return static_cast<char>(dice() % below); };
    std::string bytes;
    for (int count = roll(8); count > 0; --count) {
        const int field = 1 + roll(12);
        if (depth > 0 && roll(2)) {
            const std::string inner = Noise(dice, depth - 1).substr(0, 100);
            bytes += static_cast<char>(field << 3 | 2);
            bytes += static_cast<char>(inner.size());
            bytes += inner;
        } else {
            bytes += static_cast<char>(field << 3);
            bytes += roll(2) ? roll(5) : roll(127);
        }
    }
    return bytes;
}
