#pragma once
#include "standard.h"

namespace practice {

// Effects that somebody's equipment has in fights, besides his attributes.
struct Gear {
    // Effects of dark-golden pieces, by the part of the body where these are worn.
    enum Special { Stuns = 1, SoftensCrits, Heals, SharpensCrits, Softens, DodgesFirst };
    std::map<int, int> specials;  // how strong each effect is, in hundredths of a percent
    bool hasBell = false;         // a complete suit has a bell that takes the first deadly blow of a fight

    int Of(Special special) const {
        const auto found = specials.find(special);
        return found == specials.end() ? 0 : found->second;
    }
};

}  // namespace practice
