#pragma once
#include "engine/Task.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"
#include "ui/widgets/UIBars.h"

namespace VurHotfixRunTime {

// Base of windows in which every player of the team decides for himself: shows the players with their choices or
// results (the row "TeamInfo"), and the time that is left ("Countdown").
class TeamDecisionWnd : public WindowBase {
protected:
    TeamDecisionWnd() { SetWindowType(EWindowType::Tips); }
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

    // Shows the team's portraits. marks: names of each portrait's nodes that are hidden at first.
    void ShowTeam(std::initializer_list<std::string_view> marks);
    engine::Node* PortraitOf(int64_t uuid) const { return mTeam.Of(uuid); }
    engine::Node* OwnPortrait() const;

    void CountDown(float seconds, std::function<void()> ended = {});
    void StopCountdown() { mCountdown.Stop(); }
    static float SecondsUntil(int64_t serverTime);  // serverTime: milliseconds on the server's clock

    // Closes the window after these seconds, when all have decided. The next commands wait until then.
    void CloseAfter(float seconds);

    // Returns whether the player may decide again after the server has refused. If not, the window closes, and the
    // object can be touched again.
    virtual bool LetTryAgain() { return false; }

private:
    void OnRefused();
    engine::Task<> Linger(float seconds);

    Rows mTeam;
    UICountdown mCountdown;
    engine::TaskScope mTasks;
};

// Moves a pointer from one side to the other and back until it is stopped.
class Swing {
public:
    void Start(float secondsOfOneWay);  // begins at a random place
    void Stop() { mIsMoving = false; }
    void Update(float deltaTime);
    bool IsMoving() const { return mIsMoving; }
    float Place() const;  // the pointer's place: 0 at the left, 1 at the right

private:
    bool mIsMoving = false, mIsToRight = true;
    float mTime = 1, mPassed = 0;
};

}  // namespace VurHotfixRunTime
