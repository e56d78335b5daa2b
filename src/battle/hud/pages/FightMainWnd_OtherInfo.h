#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

namespace FightingEvents {
struct IgnoreOperateCountdownEvent;
struct ReleaseSkillCountdownEvent;
}  // namespace FightingEvents

// Shows the time left to choose: a ring with seconds, and a line along the foot of the screen that gets shorter.
class FightMainWnd_OtherInfo final : public WindowBase {
public:
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    void Countdown(float seconds);
    void OnCountdown(const FightingEvents::ReleaseSkillCountdownEvent& event);
    void OnIgnoreCountdown(const FightingEvents::IgnoreOperateCountdownEvent& event);
    bool mIsHeld = false;
    double mEnd = 0, mLasts = 0;  // end and length of the countdown, in real seconds; 0: none
};

}  // namespace VurHotfixRunTime
