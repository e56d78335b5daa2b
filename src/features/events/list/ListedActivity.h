#pragma once
#include "engine/Registered.h"
#include "features/events/Activity.h"

namespace VurHotfixRunTime {

// An activity that the event list leads to, registered by the activity itself. The button is in the list's template:
//
//   const ListedActivity sWell{"Button_WishingWell", "WishingWellWnd",
//                           []() -> const Activity& { return Game::Get<WishingWellController>().GetActivity(); }};
struct ListedActivity : engine::Registered<ListedActivity> {
    ListedActivity(const char* button, const char* window, const Activity& (*activity)())
        : button(button), window(window), activity(activity) {}

    const char *button, *window;
    const Activity& (*const activity)();
};

}  // namespace VurHotfixRunTime
