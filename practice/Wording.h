#pragma once
#include "practice/Goods.h"

namespace practice {

// A table's row, the words for {0}, {1} and so on in its text, and the goods that come with it, as orders name them:
// "18,hero 106105-3 101001". In a journey a plus stands for each space.
struct Wording {
    explicit Wording(std::string what);
    int row = 0;
    std::vector<std::string> arguments;
    std::vector<Goods> goods;
};

}  // namespace practice
