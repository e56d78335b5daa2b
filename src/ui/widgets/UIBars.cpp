#include "ui/widgets/UIBars.h"

#include "engine/Format.h"
#include "engine/ui/Controls.h"
#include "startup/basics/Utility.h"

namespace VurHotfixRunTime {

void UICountdown::Init(engine::Node* countdownGo, engine::Image* ring, engine::Text* label) {
    mCountdownGo = countdownGo;
    mCountdownImg = ring;
    mCountdownLab = label;
}

void UICountdown::Start(float seconds, std::function<void()> timeOutHandle) {
    mIsCountdowning = seconds > 0;
    Utility::GameObj::SetActive(mCountdownGo.get(), mIsCountdowning);
    if (!mIsCountdowning) return;
    mCountdownTime = seconds;
    mPassed = 0;
    mSteps = 0;
    mTimeOutHandle = std::move(timeOutHandle);
    if (mCountdownImg) mCountdownImg->SetFillAmount(1);
    ShowSeconds();
}

void UICountdown::Stop() {
    mIsCountdowning = false;
    Utility::GameObj::SetActive(mCountdownGo.get(), false);
}

void UICountdown::Update(float deltaTime) {
    if (!mIsCountdowning) return;
    mPassed += deltaTime;
    if (mCountdownImg) mCountdownImg->SetFillAmount(1 - mPassed / mCountdownTime);
    const int steps = static_cast<int>(mPassed);
    if (steps == std::exchange(mSteps, steps)) return;
    ShowSeconds();
    if (static_cast<float>(steps) < mCountdownTime) return;
    Stop();
    if (const auto handle = std::exchange(mTimeOutHandle, nullptr)) handle();
}

void UICountdown::ShowSeconds() {
    if (mCountdownLab) mCountdownLab->SetText(std::to_string(std::max(static_cast<int>(mCountdownTime) - mSteps, 0)));
}

void UICountdown::Dispose() {
    Init(nullptr, nullptr, nullptr);
    mIsCountdowning = false;
    mTimeOutHandle = nullptr;
}

void UIDoubleBar::Init(engine::Image* bar0, engine::Image* bar1) {
    mBar0 = bar0;
    mBar1 = bar1;
}

void UIDoubleBar::SetValue(float value) {
    constexpr float HALF_VALUE = 0.5f;
    mValue = value > 0 ? std::min(value, 1.0f) : 0;  // NaN becomes 0
    if (mBar0) mBar0->SetFillAmount(std::min(mValue, HALF_VALUE) / HALF_VALUE);
    if (mBar1) mBar1->SetFillAmount(std::max(mValue - HALF_VALUE, 0.0f) / HALF_VALUE);
}

void UIExpBar::Init(engine::Slider* slider, engine::Text* ratioText) {
    mSlider = slider;
    mRatioTxt = ratioText;
}

int UIExpBar::Shown() const { return mSlider ? static_cast<int>(std::lround(mSlider->Value() * 100)) : 0; }

void UIExpBar::Show(int percent) {
    if (mSlider) mSlider->SetValue(static_cast<float>(percent) / 100);
}

void UIExpBar::ShowText(int percent) {
    if (mRatioTxt) mRatioTxt->SetText(engine::Format("{0}%", percent));
}

void UIExpBar::SetValue(int percent) {
    mIsTweening = false;
    mFullFillCount = 0;
    mValue = percent;
    Show(percent);
    ShowText(percent);
}

void UIExpBar::Start(int percent) {
    if (!mSlider || percent == mValue) return;
    mIsTweening = true;
    if (percent < mValue) ++mFullFillCount;
    mValue = percent;
}

void UIExpBar::Stop() {
    if (mIsTweening) SetValue(mValue);
}

void UIExpBar::Update() {
    if (!mIsTweening) return;
    int next = Shown() + TWEEN_SPEED;
    if (mFullFillCount > 0) {
        if (next > 100) {
            --mFullFillCount;
            next = 0;
        }
    } else if (next >= mValue) {
        return SetValue(mValue);
    }
    Show(next);
}

void UIExpBar::Update10Frame() {
    if (mIsTweening) ShowText(Shown());
}

}  // namespace VurHotfixRunTime
