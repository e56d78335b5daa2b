#include "world/builders/TouchHelper.h"

#include "engine/Time.h"
#include "engine/system/Input.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Takers.h"

namespace VurHotfixRunTime {

namespace {

constexpr double kHold = 0.5;  // seconds after which a press is no tap any more

// When the current press began. No value: there is no press, or it began on a window.
std::optional<double> tapSince, heldSince;

}  // namespace

bool TouchHelper::IsTouchedUI() {
    return engine::Pointer::IsSecondTouch() || engine::Input::OverUI(engine::Input::PointerPosition());
}

void TouchHelper::CheckTouch(const Action& touched, const std::function<void()>& ended) {
    if (engine::Input::PointerDown() && !IsTouchedUI())
        touched(engine::Input::PointerPosition());
    else if (engine::Input::PointerUp())
        ended();
}

void TouchHelper::CheckTouchEx(const Action& tapped) {
    if (engine::Input::PointerDown() && !IsTouchedUI()) tapSince = engine::Time::UnscaledNow();
    if (!engine::Input::PointerUp() || !tapSince) return;
    // The finger was last seen in the last frame, and may have left right after that, however long this frame took.
    const double seconds = engine::LastInputReadAt() - *std::exchange(tapSince, std::nullopt);
    if (seconds < kHold && !engine::Input::PointerCancelled()) tapped(engine::Input::PointerPosition());
}

void TouchHelper::CheckTouchMonster(const Action& held, const std::function<void()>& ended) {
    const double now = engine::Time::UnscaledNow();
    if (engine::Input::PointerDown() && !IsTouchedUI()) heldSince = now;
    if (!heldSince) return;
    if (!engine::Input::PointerHeld()) {  // the finger may have been lifted over a window, or between calls
        heldSince.reset();
        ended();
    } else if (now - *heldSince >= kHold) {
        heldSince = now;
        held(engine::Input::PointerPosition());
    }
}

}  // namespace VurHotfixRunTime
