#pragma once
#include "tables/Codes.h"

namespace VurHotfixRunTime {

// A building that calls for the player with a bubble. All else that reminds him has red dots only.
struct BubbleBuilding {
    Build_Bubble main;
    bool hasDot;  // besides the bubble
    int text;     // its id; 0: the bubble has none
    const char* window;
    const char* page = "";  // of the window; "" for the window itself

    // None for what has no bubble.
    static const BubbleBuilding* Find(Build_Bubble main);
    // While he is inside, it does not call.
    bool IsEntered() const;
};

}  // namespace VurHotfixRunTime
