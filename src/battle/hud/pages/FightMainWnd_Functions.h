#pragma once
#include "startup/basics/TimeManager.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

namespace PveBattleCtrlEvents {
struct L2C_ApplyLeaderEvent;
}

// Sets how the run is played: who decides in fights, how fast they are, who leads, when the party rests. Its buttons to
// other features are hidden while a fight is on.
class FightMainWnd_Functions : public WindowBase {
public:
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    virtual std::span<const char* const> HiddenButtons() const { return {}; }  // names of buttons that stay hidden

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
    std::shared_ptr<const void> mQuestion;  // asks whether the player wants to camp
    TimeManager::Expire mMayChange;         // ends when the mode may be changed again
};

// Leaves out the buttons for speed, hosting, friends and gossip. Only scripts open this window.
class PVPRealFightMainWnd_Functions final : public FightMainWnd_Functions {
public:
    const char* BundleName() const override { return "FightMainWnd_Functions"; }

protected:
    std::span<const char* const> HiddenButtons() const override;
};

}  // namespace VurHotfixRunTime
