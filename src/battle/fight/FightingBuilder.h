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

// Shows the fights of a scene: both sides, the player's choices, each round, the end. The scene owns a
// builder, updates it every frame and listens to FightingEvents for what the scene does itself.
// FightingController keeps the state of the fight.
class FightingBuilder final : public VurHotfixFramework::EventListener {
public:
    explicit FightingBuilder(EProcedureType procedure);
    ~FightingBuilder() override;

    // Begins to show the server's fights. party: the walking units that also fight, on the player's side; null: each
    // fight makes new figures for that side.
    void Init(CloseupMgr& closeupMgr, UnitGroup* party);
    void Update(float deltaTime);
    void Release();
    // Shows a fight that began before the connection was lost and still goes on.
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
    static void SendChoice(int64_t unit, const FightingOperateState::Answer& choice);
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
    std::vector<int64_t> mCommanded;  // units that the player decides for in this round
    size_t mDecided = 0;              // for how many of mCommanded a choice was made
    bool mIsChoosing = false;
    int mSpeed = 0;  // speed of the round being shown
    int64_t mFightBgmID = 0;
    std::map<std::weak_ptr<Unit>, EffectObject*, std::owner_less<>> mLowHealth;  // effects of units with low health
    double mNextLook = 0;
    engine::TaskScope mTasks;     // tasks that end with the fight
    engine::TaskScope mWatching;  // runs while only other players choose
    engine::TaskScope mMusic;     // resumes the scene's music after a fight
};

}  // namespace VurHotfixRunTime
