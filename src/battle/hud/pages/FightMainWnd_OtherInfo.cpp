#include "battle/hud/pages/FightMainWnd_OtherInfo.h"

#include "engine/Time.h"
#include "ui/Window.h"
#include "world/ExtraParams.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FightMainWnd_OtherInfo, WindowBase>();
static const SampleWindow<FightMainWnd_OtherInfo> sSample{[] {
    Game::WindowsMgr().ShowWindow<FightMainWnd_OtherInfo>();
    Game::EventMgr().FireNow(FightingEvents::ReleaseSkillCountdownEvent{30});
}};

void FightMainWnd_OtherInfo::AfterShow() {
    Listen<FightingEvents::ReleaseSkillCountdownEvent>(&FightMainWnd_OtherInfo::OnCountdown);
    Listen<FightingEvents::IgnoreOperateCountdownEvent>(&FightMainWnd_OtherInfo::OnIgnoreCountdown);
    Countdown(0);
}

void FightMainWnd_OtherInfo::OnCountdown(const FightingEvents::ReleaseSkillCountdownEvent& event) {
    mIsHeld = false;
    Countdown(event.CountDownTime);
}

void FightMainWnd_OtherInfo::Countdown(float seconds) {
    mLasts = seconds;
    mEnd = seconds > 0 ? engine::Time::UnscaledNow() + seconds : 0;
    SetActive("Countdown", mEnd > 0);
}

// Hides the countdown while a talk or a guide holds it up, then starts it anew.
void FightMainWnd_OtherInfo::OnIgnoreCountdown(const FightingEvents::IgnoreOperateCountdownEvent& event) {
    if (event.UnOperate) {
        mIsHeld = mEnd > 0;
        Countdown(0);
    } else if (std::exchange(mIsHeld, false)) {
        Countdown(static_cast<float>(ExtraParams::FightReleaseSkillTime));
    }
}

void FightMainWnd_OtherInfo::Update(float) {
    constexpr double kHurry = 6;
    constexpr engine::Color kCalmColor{0.94f, 0.81f, 0.48f, 1}, kHurryColor{1, 0.35f, 0.25f, 1};
    if (mEnd <= 0) return;
    const double left = std::max(mEnd - engine::Time::UnscaledNow(), 0.0);
    const auto part = static_cast<float>(left / mLasts);
    const engine::Color color = left < kHurry ? kHurryColor : kCalmColor;
    for (const char* name : {"Image_Countdown", "Line"}) Find<engine::Image>(name)->color = color;
    Find<engine::Image>("Image_Countdown")->SetFillAmount(part);
    Find("Line")->SetLocalScale({part, 1, 1});
    SetText("Text_Countdown", std::ceil(left));
    // Makes the ring pulse in the last seconds.
    const double beat = left < kHurry ? std::max(0.0, 1 - 4 * (std::ceil(left) - left)) : 0;
    Find("Ring")->SetLocalScale(engine::Vec3::One() * static_cast<float>(1 + 0.25 * beat));
}

}  // namespace VurHotfixRunTime
