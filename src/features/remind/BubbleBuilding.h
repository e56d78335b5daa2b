#pragma once
#include "tables/Codes.h"

namespace VurHotfixRunTime {

// A building over which a bubble can show that something waits inside. All other reminders are red dots only.
struct BubbleBuilding {
    Build_Bubble main;
    bool hasDot;              // whether the building also has a red dot
    int text;                 // id of the bubble's text; 0: none
    std::string_view window;  // path to the window that the player sees inside, by template names

    // Returns the building that a reminder belongs to; null if the reminder has no bubble.
    static const BubbleBuilding* Find(Build_Bubble main);
    // Whether the player is inside; the building then shows no bubble.
    bool IsEntered() const;
};

// Returns whether the last window of a path like "TaskWnd/DispatchTaskWnd" is open.
bool IsWindowOpen(std::string_view way);

}  // namespace VurHotfixRunTime
