#pragma once
#include "standard.h"

namespace engine {

// Returns the text with its Latin letters small: names of bundles and assets are the same in any case.
inline std::string Lower(std::string_view text) {
    std::string lower(text);
    for (char& letter : lower)
        if (letter >= 'A' && letter <= 'Z') letter = static_cast<char>(letter - 'A' + 'a');
    return lower;
}

}  // namespace engine
