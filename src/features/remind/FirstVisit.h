#pragma once
#include "tables/Codes.h"

namespace VurHotfixRunTime {

// Where the player sees a feature that was unlocked: from then on it is no longer new. Each row of FunctionBase with an
// unlockNotice needs its place here.
struct FirstVisit {
    ClientBuildingType feature;
    std::string_view window;  // the way to it, by the windows' templates

    static const FirstVisit* Find(Build_Bubble main);
    // What reminds of a feature; most have the same number in both lists.
    static Build_Bubble ReminderOf(ClientBuildingType feature);
};

}  // namespace VurHotfixRunTime
