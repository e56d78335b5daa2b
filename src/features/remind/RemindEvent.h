#pragma once
#include "features/remind/RemindKeys.h"

// Events about red dots and the bubbles over the town.
namespace VurHotfixRunTime::RemindEvent {

// Fired when a reason for a red dot or bubble comes or goes. RemindController then lights or clears the markers.
struct RemindStateEvent {
    Build_Bubble Main;
    Build_Child Child;
    bool Active;
    bool BubbleCondition;  // the reason is about the building's bubble
    bool AllActive;        // the reason is about bubble and dot at once
    bool CloseMainHint;    // the dot goes out, only the bubble remains
};

struct OpenBubbleEvent {
    Build_Bubble Main;
};

struct FirstTimeOpenEvent {  // fired when the feature has just been unlocked
    Build_Bubble Main;
};

struct SignUpdateEvent {};

}  // namespace VurHotfixRunTime::RemindEvent
