#pragma once
#include "tables/Codes.h"

namespace VurHotfixRunTime {

// The window where the player first sees an unlocked feature: from then on the feature is no longer new. Each row of
// FunctionBase with an unlockNotice needs an entry here.
struct FirstVisit {
    ClientBuildingType feature;
    std::string_view window;  // path to the window, by template names

    static const FirstVisit* Find(Build_Bubble main);
    // Returns the reminder of a feature; most features have the same number in both enums.
    static Build_Bubble ReminderOf(ClientBuildingType feature);
};

}  // namespace VurHotfixRunTime
