#pragma once
#include "tables/Codes.h"

namespace VurHotfixRunTime {

// A feature's tab or page. None: the feature itself. Subset_0: its first part, which can show the building's bubble.
enum class Build_Child {
    None = -1,
    Subset_0 = 0,
    Subset_1,
    Subset_2,
    Subset_3,
    Subset_4,
    Subset_5,
    Subset_6,
    Subset_7,
    Subset_8,
    Subset_9,
    Subset_10,
};

// Names for up to three reasons that keep one dot lit. For a building with a bubble, Once shows the bubble instead.
enum class Overlay { Once = 0, Second = 1, Third = 2 };

}  // namespace VurHotfixRunTime
