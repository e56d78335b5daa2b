#pragma once
#include <set>

#include "engine/Task.h"
#include "framework/commands/Requests.h"
#include "framework/events/EventListener.h"

namespace Msg {
struct L2C_NoticeTriggerMapObj;
}  // namespace Msg

namespace VurHotfixRunTime {

class PartyWalk;
class PveBattleController;
class UnitGroup;
namespace PVEGameCtrlEvents {
struct ZeroEvent;
}
namespace PveBattleCtrlEvents {
struct SrvNoticeTriggerMapObjEvent;
}  // namespace PveBattleCtrlEvents

// Plays a run in the player's place, as long as the mode is Hosting: the party eats, deals with
// what it meets and sees every room; in fights the server chooses (FightingController). Hosting
// sends only requests that a player could send, too.
class Hosting final : public VurHotfixFramework::EventListener {
public:
    void Start(PartyWalk& walk, const UnitGroup& party);
    void Release();

private:
    void OnModeChange();
    void OnTrigger(const PveBattleCtrlEvents::SrvNoticeTriggerMapObjEvent& event);
    void OnAccepted();
    void OnRefused();
    void OnZero(const PVEGameCtrlEvents::ZeroEvent& event);
    void OnObstacle();
    void ForgetFloor();
    void OnInterrupted();
    PveBattleController& AwaitAnswer();

    engine::Task<> Play();
    void Act();
    void Explore();
    bool SeeRewards();
    void Eat();
    bool Answer();
    void LeaveRoom();
    void GoOn() const;

    PartyWalk* mWalk = nullptr;
    const UnitGroup* mParty = nullptr;
    std::shared_ptr<const void> mSign;                     // the sign on the screen that hosting is on
    std::shared_ptr<Msg::L2C_NoticeTriggerMapObj> mAsked;  // the object that awaits a decision
    bool mIsAnswered = false;                              // the decision was sent
    std::optional<int> mTouched;                           // the crate or bag touched last
    std::set<int> mStuck;                                  // crates and bags of this room that do not open
    // Times: when each kind of request may be sent again, and when a shown decision or reward is dealt with.
    double mNextMeal = 0, mNextObject = 0, mNextRoad = 0, mNextStep = 0, mDecision = 0, mRewards = 0;
    bool mIsRewardShown = false;
    Requests::Wait mWait;  // waits for the answer to the last request
    double mHeard = 0;     // time until which hosting waits for the results of the last answer
    engine::TaskScope mTasks;
};

}  // namespace VurHotfixRunTime
