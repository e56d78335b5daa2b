#pragma once
#include "engine/Math.h"

namespace VurHotfixRunTime {

// Tells taps, presses and long presses on the scene apart. To wait for one, call its function in every frame.
class TouchHelper {
public:
    using Action = std::function<void(engine::Vec2 position)>;

    static bool IsTouchedUI();
    // Calls touched when a press outside of all windows begins, and ended at any release.
    static void CheckTouch(const Action& touched, const std::function<void()>& ended);
    // Calls tapped when a press is released within half a second.
    static void CheckTouchEx(const Action& tapped);
    // Calls held every half a second while a press lasts, and ended once when it ends.
    static void CheckTouchMonster(const Action& held, const std::function<void()>& ended);
};

}  // namespace VurHotfixRunTime
