#pragma once
#include "features/remind/RemindKeys.h"

// What happens to red dots and to the bubbles over the town.
namespace VurHotfixRunTime::RemindEvent {

// A reason came or went. What it means for the markers is worked out by whoever holds the dot's key.
struct RemindStateEvent {
    Build_Bubble Main;
    Build_Child Child;
    bool Active;
    bool BubbleCondition;  // it is about the building's bubble
    bool AllActive;        // about the bubble and the dot at once
    bool CloseMainHint;    // the bubble alone remains
};

struct OpenBubbleEvent {
    Build_Bubble Main;
};

struct FirstTimeOpenEvent {  // the feature has just been unlocked
    Build_Bubble Main;
};

struct SignUpdateEvent {};

}  // namespace VurHotfixRunTime::RemindEvent
