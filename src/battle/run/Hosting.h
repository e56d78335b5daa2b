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

// Plays a run in the player's place, as long as the mode is Hosting: the party eats, deals with what it meets and sees
// every room; in fights the server chooses (FightingController). It does what a player could do, and answers only what
// it has asked.
class Hosting final : public VurHotfixFramework::EventListener {
public:
    void Start(PartyWalk& walk, const UnitGroup& party);
    void Release();

private:
    void OnModeChange();
    void OnTrigger(const PveBattleCtrlEvents::SrvNoticeTriggerMapObjEvent& event);
    void OnHeard();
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
    std::shared_ptr<const void> mSign;                     // that it plays
    std::shared_ptr<Msg::L2C_NoticeTriggerMapObj> mAsked;  // what to do with this?
    bool mIsAnswered = false;                              // the server has been told
    std::optional<int> mTouched;                           // the last crate
    std::set<int> mLeft;                                   // those of this room that do not open
    // When it may ask for the same again, and how long the player sees what is shown.
    double mNextMeal = 0, mNextObject = 0, mNextRoad = 0, mNextStep = 0, mDecision = 0, mRewards = 0;
    bool mIsRewardShown = false;
    Requests::Wait mWait;  // for the answer to what it asked last; nothing is in vain before
    double mHeard = 0;     // when what came with the answer was seen, too
    engine::TaskScope mTasks;
};

}  // namespace VurHotfixRunTime
