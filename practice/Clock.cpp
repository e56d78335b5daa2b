#include "practice/Clock.h"

#include <random>

namespace practice {

static std::mt19937 sRandom{std::random_device()()};

int Random(int first, int last) {
    return std::uniform_int_distribution(std::min(first, last), std::max(first, last))(sRandom);
}

void Seed(unsigned number) { sRandom.seed(number); }

void WithSeed(unsigned number, const std::function<void()>& work) {
    const auto before = sRandom;
    Seed(number);
    work();
    sRandom = before;
}

}  // namespace practice
