/*
 * Adds two touch behaviours to nodes: steps while a node is held, and a call when a press lands
 * outside it. Each lives in a component that the functions at the end add or reuse, so binding
 * again replaces the earlier callback. Holding learns of a press from pointer events and counts
 * its time in Update; Outside reads the input itself each frame. Both use unscaled time, so a
 * changed game speed doesn't alter them.
 */
#include "ui/widgets/PressAndHold.h"

#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/Time.h"
#include "engine/system/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Takers.h"

namespace VurHotfixRunTime {

namespace {

class Holding final : public engine::Behaviour, public engine::PointerTaker {
public:
    void Set(float seconds, float interval, std::function<void()> step) {
        mSeconds = seconds;
        mInterval = interval;
        mStep = std::move(step);
    }
    std::unique_ptr<engine::Component> Copy() const override { return std::make_unique<Holding>(); }

    // Without a step the node leaves presses alone; a fresh copy is in that state too.
    bool TakesPresses() const override { return mStep != nullptr; }
    void OnPointer(engine::PointerEvent& event) override {
        using Kind = engine::PointerEvent::Kind;
        if (event.kind == Kind::Down) {
            // The event is kept beyond this call, because Update reads its dragging flag and marks
            // its click. It must therefore live until the release.
            mPress = &event;
            mDue = engine::Time::UnscaledNow() + mSeconds;
        } else if (event.kind == Kind::Up) {
            mPress = nullptr;
        }
    }
    void OnDisable() override { mPress = nullptr; }

    void Update() override {
        if (!mPress || !mStep) return;
        // Dragging or leaving the node ends the hold for good: sliding back does not resume it,
        // only a new press does.
        if (mPress->dragging || !engine::IsOnPressedNode()) {
            mPress = nullptr;
            return;
        }
        const double now = engine::Time::UnscaledNow();
        if (now < mDue) return;
        // Counts from the due time, not from now, to keep the rhythm. With an interval of 0.1, a
        // step due at 0.5 that runs at 0.53 is followed by one at 0.6; if it runs at 0.75, by one
        // at 0.85.
        mDue += mInterval;
        if (mDue <= now) mDue = now + mInterval;  // steps that a long frame has lost are not made up for
        // The release after a hold must not also count as a click.
        mPress->swallowClick = true;
        // No interval means one step for each press, which OnHold relies on.
        if (mInterval <= 0) mPress = nullptr;
        const auto step = mStep;  // a copy, for the step may close the window or bind another one
        step();
    }

private:
    engine::PointerEvent* mPress = nullptr;  // null when the node is not held
    float mSeconds = 0, mInterval = 0;
    double mDue = 0;  // when the next step runs
    std::function<void()> mStep;
};

class Outside final : public engine::Behaviour {
public:
    std::function<void()> mPressed;

    std::unique_ptr<engine::Component> Copy() const override { return std::make_unique<Outside>(); }
    void OnEnable() override { mShownAt = engine::Time::UnscaledNow(); }
    void Update() override {
        // A double tap that has made the node appear does not count as a press outside.
        if (engine::LastInputReadAt() - mShownAt < engine::Pointer::kDoubleTap) return;
        if (!engine::Input::PointerDown() || !mPressed || !node()->Rect()) return;
        const auto place = engine::Canvas::ScreenToLocal(node(), engine::Input::PointerPosition());
        // A position that can't be converted counts as outside.
        if (place && node()->Rect()->LocalRect().Contains(*place)) return;
        // Copied, because the callback may bind another one and so replace mPressed while it runs.
        const auto pressed = mPressed;
        pressed();
    }

private:
    double mShownAt = 0;
};

}  // namespace

void OnHold(engine::Node* node, float seconds, std::function<void()> held) {
    // Interval 0 makes the repeating hold run once.
    OnHoldRepeat(node, seconds, 0, std::move(held));
}

void OnHoldRepeat(engine::Node* node, float seconds, float interval, std::function<void()> step) {
    // An empty step switches holding off.
    if (node) node->GetOrAdd<Holding>()->Set(seconds, interval, std::move(step));
}

void OnPressOutside(engine::Node* node, std::function<void()> pressed) {
    if (node) node->GetOrAdd<Outside>()->mPressed = std::move(pressed);
}

}  // namespace VurHotfixRunTime
