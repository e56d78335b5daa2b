#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

class ItemData;

// What the tables say of a piece's strengthening.
struct Strengthening {
    struct Cost {
        int itemId;
        int64_t count;
    };
    static Strengthening Of(const ItemData& piece);

    std::vector<std::vector<Cost>> levels;  // what each step costs, copper first
    int highest = 0;
    int extraEvery = 0;  // a rolled attribute comes with every so many levels; 0: none does

    // Of the next step; none when there is no further one.
    const std::vector<Cost>* Next(int level) const;
    // What the steps up to this level have cost together, in the order in which materials came to be needed.
    std::vector<Cost> Spent(int level) const;
};

// What a dark-golden piece can do at a level; empty for others. The format stands for its own words.
std::string SpecialSkill(const ItemData& piece, int level, const std::string& format = {});

}  // namespace VurHotfixRunTime
