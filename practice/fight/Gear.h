#pragma once
#include "standard.h"

namespace practice {

// What somebody's equipment does for him in fights, besides his attributes.
struct Gear {
    // What dark-golden pieces do, by the part of the body where they are worn.
    enum Special { Stuns = 1, SoftensCrits, Heals, SharpensCrits, Softens, DodgesFirst };
    std::map<int, int> specials;  // in hundredths of a percent
    bool hasBell = false;         // a complete suit has a bell that takes the first deadly blow of a fight

    int Of(Special special) const {
        const auto found = specials.find(special);
        return found == specials.end() ? 0 : found->second;
    }
};

}  // namespace practice
