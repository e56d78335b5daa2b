#pragma once
#include "battle/fight/FightMode.h"
#include "battle/fight/FightState.h"
#include "battle/fight/FightingOperateState.h"
#include "battle/playback/FightReportMgr.h"
#include "world/builders/PreLoader.h"

namespace Msg {
struct RoundReport;
}

namespace VurHotfixRunTime {

class CloseupMgr;
class EffectObject;
class Unit;
class UnitGroup;
namespace FightingCtrlEvents {
struct NoticeOperedEvent;
struct NoticeRoundReportEvent;
struct NoticeStartFightEvent;
}  // namespace FightingCtrlEvents

// Shows the fights of a scene: both sides, the player's choices, each round, the end. The scene owns one, updates it
// every frame and listens to FightingEvents for what it does itself. What the fight comes to stands in
// FightingController.
class FightingBuilder final : public VurHotfixFramework::EventListener {
public:
    explicit FightingBuilder(EProcedureType procedure);
    ~FightingBuilder() override;

    // From now on it shows what the server says. Party: who fights on the player's side where they walk; else that side
    // is made for each fight.
    void Init(CloseupMgr& closeupMgr, UnitGroup* party);
    void Update(float deltaTime);
    void Release();
    // Takes up a fight that was under way before a break.
    void Resume();

private:
    void OnStartFight();
    engine::Task<> StartFight();
    engine::Task<> ResumeFight();
    void OnRoundReport(const FightingCtrlEvents::NoticeRoundReportEvent& event);
    engine::Task<> PlayRound(std::shared_ptr<const Msg::RoundReport> report);
    void OnRoundOver();
    void OnChosen(const FightingCtrlEvents::NoticeOperedEvent& event);
    void EndFight();
    static engine::Task<> ResumeMusic();
    void ClearSides();
    bool IsFighting() const { return mAttacker && mDefencer; }

    void Choose();
    engine::Task<> ChooseInTurn();
    engine::Task<> LetOthersChoose();
    void EndChoosing();
    void OnModeChange();
    void OnMembersChange();
    std::vector<int64_t> CommandedUnits() const;
    static void Tell(int64_t unit, const FightingOperateState::Answer& choice);
    void Waiting(bool show) const;
    void ShowWaiting(int64_t uuid, bool show) const;
    void ShowLowHealth();

    const FightMode& mMode;
    CloseupMgr* mCloseupMgr = nullptr;
    UnitGroup* mParty = nullptr;
    std::unique_ptr<UnitGroup> mOwnAttacker, mDefencer;
    UnitGroup* mAttacker = nullptr;
    FightingOperateState mFightingOperateState;
    FightReportMgr mFightReportMgr;
    PreLoader mPreLoader;
    std::vector<int64_t> mCommanded;  // in this round
    size_t mDecided = 0;              // so many of them, from the first
    bool mIsChoosing = false;
    int mSpeed = 0;  // of the round that is shown
    int64_t mFightBgmID = 0;
    std::map<std::weak_ptr<Unit>, EffectObject*, std::owner_less<>> mLowHealth;  // who gets up again is another unit
    double mNextLook = 0;
    engine::TaskScope mTasks;     // of the fight
    engine::TaskScope mWatching;  // of a round that is only watched
    engine::TaskScope mMusic;     // after a fight
};

}  // namespace VurHotfixRunTime
