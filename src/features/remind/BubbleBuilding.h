#pragma once
#include "tables/Codes.h"

namespace VurHotfixRunTime {

// A building that calls for the player with a bubble. All else that reminds him has red dots only.
struct BubbleBuilding {
    Build_Bubble main;
    bool hasDot;              // besides the bubble
    int text;                 // of the bubble, by its id; 0: none
    std::string_view window;  // the way to what the player sees inside, by the windows' templates

    // None for what has no bubble.
    static const BubbleBuilding* Find(Build_Bubble main);
    // While he is inside, the building does not call.
    bool IsEntered() const;
};

// The last one of a way like "TaskWnd/DispatchTaskWnd".
bool IsWindowOpen(std::string_view way);

}  // namespace VurHotfixRunTime
