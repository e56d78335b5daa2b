#pragma once
#include "standard.h"

struct CookBase;

namespace VurHotfixRunTime {

// The dish that one or two materials make when they are cooked.
struct Recipe {
    const ::CookBase* row = nullptr;  // null: there are no materials
    std::vector<int> materials;       // as requests name them: the lower id first, 0 for none
    bool isDouble = false;            // the same material twice: makes two of the dish that it makes alone

    // Returns the recipe for these materials: porridge, if the table has no other for them.
    static Recipe Of(std::vector<int> materials);
    int Dishes(int cookNum) const { return (isDouble ? 2 : 1) * cookNum; }
};

}  // namespace VurHotfixRunTime
