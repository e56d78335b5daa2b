#pragma once
#include "engine/Math.h"

namespace VurHotfixRunTime {

// Tells taps, presses and long presses on the scene apart. Each is asked every frame by who waits for one.
class TouchHelper {
public:
    using Action = std::function<void(engine::Vec2 position)>;

    static bool IsTouchedUI();
    // A press beside the windows at once; any release.
    static void CheckTouch(const Action& touched, const std::function<void()>& ended);
    // A press released within half a second.
    static void CheckTouchEx(const Action& tapped);
    // Every half a second while a press is held, and once when it ends.
    static void CheckTouchMonster(const Action& held, const std::function<void()>& ended);
};

}  // namespace VurHotfixRunTime
