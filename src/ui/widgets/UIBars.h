#pragma once
#include "engine/Node.h"
#include "framework/Game.h"
#include "framework/objects/ReferencePool.h"

namespace engine {
class Image;
class Slider;
class Text;
}  // namespace engine

// Bars that move; the owning window calls their updates. A bar that only shows a value is ShowRatio (Show.h).
namespace VurHotfixRunTime {

// Counts down seconds, as a number and a ring. A countdown to a server time is CountDownTo (Countdown.h).
class UICountdown final : public ReferenceDisposer {
public:
    void Init(engine::Node* countdownGo, engine::Image* ring, engine::Text* label);
    // Starts the countdown. The handle runs at the first whole second after the end.
    void Start(float seconds, std::function<void()> timeOutHandle = {});
    void Stop();
    void Update(float deltaTime);
    void Dispose() override;
    bool IsCountdowning() const { return mIsCountdowning; }

private:
    void ShowSeconds();
    engine::Ref<engine::Node> mCountdownGo;
    engine::Ref<engine::Image> mCountdownImg;
    engine::Ref<engine::Text> mCountdownLab;
    bool mIsCountdowning = false;
    float mCountdownTime = 0, mPassed = 0;
    int mSteps = 0;  // whole seconds that have passed
    std::function<void()> mTimeOutHandle;
};

// Two images that fill one after the other.
class UIDoubleBar {
public:
    void Init(engine::Image* bar0, engine::Image* bar1);
    float Value() const { return mValue; }
    void SetValue(float value);

private:
    engine::Ref<engine::Image> mBar0, mBar1;
    float mValue = 0;
};

// Shows experience in percent; the bar runs to its new value and starts over at a new level. Not in use: the game's
// bars are shown by ShowRatio.
class UIExpBar {
public:
    void Init(engine::Slider* slider, engine::Text* ratioText);
    void SetValue(int percent);
    void Start(int percent);
    void Stop();
    void Update();
    void Update10Frame();
    bool IsTweening() const { return mIsTweening; }

private:
    static constexpr int TWEEN_SPEED = 2;
    int Shown() const;
    void Show(int percent);
    void ShowText(int percent);
    engine::Ref<engine::Slider> mSlider;
    engine::Ref<engine::Text> mRatioTxt;
    int mValue = 0, mFullFillCount = 0;
    bool mIsTweening = false;
};

}  // namespace VurHotfixRunTime
