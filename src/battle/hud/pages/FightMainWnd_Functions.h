#pragma once
#include "startup/basics/TimeManager.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

namespace PveBattleCtrlEvents {
struct L2C_ApplyLeaderEvent;
}

// How the run is played: who decides in fights, how fast they are, who leads, when the party rests. And the doors to
// other features, which close while a fight is on.
class FightMainWnd_Functions : public WindowBase {
public:
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    virtual std::span<const char* const> LeftOut() const { return {}; }  // buttons that are never there

private:
    void Refresh();
    void SwitchMode(const std::function<void()>& change);
    void SwitchSpeed();
    void OnApplyLeader(const PveBattleCtrlEvents::L2C_ApplyLeaderEvent& event);
    void ShowCooldown();
    static void ApplyForLeader();
    static void OpenFormation();
    void AskToCamp();
    void EndQuestion() { mQuestion = nullptr; }

    int64_t mNextApply = 0;                 // when the player may ask for the lead again, on the server's clock
    std::shared_ptr<const void> mQuestion;  // whether he wants to camp
    TimeManager::Expire mMayChange;         // until the mode may be changed again
};

// The same for a fight that knows only the team and the camp. Nothing but scripts opens it.
class PVPRealFightMainWnd_Functions final : public FightMainWnd_Functions {
public:
    const char* BundleName() const override { return "FightMainWnd_Functions"; }

protected:
    std::span<const char* const> LeftOut() const override;
};

}  // namespace VurHotfixRunTime
