/*
 * Runs countdowns as a component on the text's own node, driven by the server clock. CountDownTo
 * adds or reuses that component, Update refreshes the text until no time is left, and hiding the
 * node stops it. Since a node has one such component, a new countdown takes the place of the old.
 */
#include "ui/widgets/Countdown.h"

#include "clock/HeartBeatController.h"
#include "engine/Node.h"
#include "engine/ui/Graphic.h"
#include "protocol/HeartBeatCommands.h"
#include "startup/basics/Utility.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

class Counting final : public engine::Behaviour {
public:
    void Begin(int64_t end, std::function<void()> ended, TimeText format) {
        mEnd = end;
        mEnded = std::move(ended);
        mFormat = format ? std::move(format) : Utility::TimeStrBySecond;
        // No remaining time is -1, so the next Show surely writes the text.
        mShown = -1;
        mRuns = true;
        // Fills the text at once; a time already past still waits for Update to run the callback.
        Show();
    }
    void Stop() {
        mRuns = false;
        mEnded = nullptr;
    }
    // A copied node gets an idle countdown, without the callback of the first.
    std::unique_ptr<engine::Component> Copy() const override { return std::make_unique<Counting>(); }
    void OnDisable() override { Stop(); }

    void Update() override {
        if (!mRuns || Show() > 0) return;
        mRuns = false;
        // The callback leaves the member and mRuns is cleared before it runs, so it may start a
        // new countdown on the same text.
        if (const auto ended = std::exchange(mEnded, nullptr)) ended();
    }

private:
    // Shows the seconds left, rounded up, and returns them.
    int64_t Show() {
        const int64_t now = HeartBeatController::MSecond();
        // 1 and 1000 ms left both give 1, 1001 gives 2; 0 appears only when the time is reached.
        const int64_t left = mEnd > now ? (mEnd - now - 1) / 1000 + 1 : 0;
        // Writes the text only when the second has changed.
        if (left == std::exchange(mShown, left)) return left;
        if (auto* text = node()->Get<engine::Text>()) text->SetText(mFormat(left));
        return left;
    }

    bool mRuns = false;
    int64_t mEnd = 0, mShown = -1;
    std::function<void()> mEnded;
    TimeText mFormat;
};

}  // namespace

void CountDownTo(engine::Text* text, int64_t serverTime, std::function<void()> ended, TimeText format) {
    if (text) text->node()->GetOrAdd<Counting>()->Begin(serverTime, std::move(ended), std::move(format));
}

void StopCountDown(engine::Text* text) {
    if (auto* counting = text ? text->node()->Get<Counting>() : nullptr) counting->Stop();
}

std::string DateRange(int64_t begin, int64_t end) {
    constexpr int kDateRange = 30038;
    const DateTime from = HeartBeatController::Date(begin);
    const DateTime to = HeartBeatController::Date(end - 1);  // an end at midnight does not count the new day
    return CommonHelper::Format(kDateRange, from.Month(), from.Day(), to.Month(), to.Day());
}

}  // namespace VurHotfixRunTime
