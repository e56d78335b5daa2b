#pragma once
#include "standard.h"

struct CookBase;

namespace VurHotfixRunTime {

// What one or two materials make.
struct Recipe {
    const ::CookBase* row = nullptr;  // none without materials
    std::vector<int> materials;       // as the server is told them: the lower id first, 0 for none
    bool isDouble = false;            // twice the same, which makes two of the dish that one alone makes

    // Materials that make nothing of their own make porridge.
    static Recipe Of(std::vector<int> materials);
    int Dishes(int cookNum) const { return (isDouble ? 2 : 1) * cookNum; }
};

}  // namespace VurHotfixRunTime
