#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

class ItemData;

// The steps of a piece's strengthening, as the tables list them.
struct Strengthening {
    struct Cost {
        int itemId;
        int64_t count;
    };
    static Strengthening Of(const ItemData& piece);

    std::vector<std::vector<Cost>> levels;  // what each step costs, copper first
    int highest = 0;
    int extraEvery = 0;  // levels from one new rolled attribute to the next; 0: there are no new ones

    // Returns the costs of the next step; null if there is no next step.
    const std::vector<Cost>* Next(int level) const;
    // Returns what the steps up to this level have cost together, the materials of the first steps first.
    std::vector<Cost> Spent(int level) const;
};

// Returns the text of a dark-golden piece's special skill; empty for other pieces. format replaces the table's text.
std::string SpecialSkill(const ItemData& piece, int level, const std::string& format = {});

}  // namespace VurHotfixRunTime
