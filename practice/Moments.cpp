#include "practice/Moments.h"

namespace practice {

std::multimap<Moment, When::Call>& When::All() {
    static std::multimap<Moment, Call> all;
    return all;
}

void Happen(Moment moment, Player& player) {
    const auto [begin, end] = When::All().equal_range(moment);
    for (auto one = begin; one != end; ++one) one->second(player);
}

}  // namespace practice
