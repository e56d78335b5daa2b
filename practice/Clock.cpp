#include "practice/Clock.h"

#include <random>

namespace practice {

int Random(int first, int last) {
    static std::mt19937 sRandom{std::random_device()()};
    return std::uniform_int_distribution(std::min(first, last), std::max(first, last))(sRandom);
}

}  // namespace practice
