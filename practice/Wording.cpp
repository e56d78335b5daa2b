#include "practice/Wording.h"

#include <sstream>

#include "rules/Split.h"

namespace practice {

Wording::Wording(std::string what) {
    std::ranges::replace(what, '+', ' ');
    std::istringstream words(what);
    std::string text, thing;
    words >> text;
    for (const std::string_view part : VurHotfixRunTime::Split(text, ',')) arguments.emplace_back(part);
    if (!arguments.empty()) {
        row = std::atoi(arguments.front().c_str());
        arguments.erase(arguments.begin());
    }
    while (words >> thing) {
        std::istringstream pair(thing);
        Goods one{0, 1};
        char between = 0;
        pair >> one.id >> between >> one.count;
        if (!between) one.count = 1;
        goods.push_back(one);
    }
}

}  // namespace practice
