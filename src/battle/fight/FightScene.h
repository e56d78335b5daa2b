#pragma once
#include "battle/fight/FightingBuilder.h"
#include "battle/playback/stage/CloseupMgr.h"
#include "scenes/procedures/LoadingProcedure.h"
#include "world/builders/PreLoader.h"

namespace VurHotfixRunTime {

// Runs a scene that only shows the fights of a mode (FightMode.h): both sides are made for each fight and meet in the
// scene's middle. The mode adds its windows, the main one first (most are a ModeFightWnd), and what it does once fights
// can be seen (OnStage); it opens the other windows itself:
//
//   class ProcedureTower final : public FightScene {
//   public:
//       ProcedureTower() : FightScene(EProcedureType::ExquisiteTower, {"TowerFightMainBaseWnd"}) {}
//   protected:
//       void OnStage() override { Game::Get<TowerController>().C2L_DailyTowerFightReady(); }
//   };
//   static const RegisterProcedure<ProcedureTower> sTower{EProcedureType::ExquisiteTower};
//
// plates: assets of name plates that only this mode uses. FightingController::ShowResult shows a mode's result.
class FightScene : public LoadingProcedure {
public:
    FightScene(EProcedureType mode, std::vector<const char*> windows, std::vector<const char*> plates = {})
        : LoadingProcedure(mode), mFightingBuilder(mode), mWindows(std::move(windows)), mPlates(std::move(plates)) {}
    void PreLoadRes() override;
    void OnEnter(Machine& owner) override;
    void OnUpdate(Machine& owner, float deltaTime) override;
    void OnLeave(Machine& owner, bool isShutdown) override;

protected:
    virtual void OnStage() = 0;
    // Returns false if the server's commands have to wait until the mode unblocks the BattleQueue.
    virtual bool IsReady() const { return true; }
    // Continues a fight that was under way before the connection was lost; called in OnStage.
    void GoOn(const Msg::FightInfoDef& fight);
    // Ends the fight after its last round. Called when its result has come, as the server may send no end of the fight.
    void EndFight();

private:
    engine::Task<> PreLoadStage();
    engine::Task<> Open();
    void ShowPet();

    PreLoader mPreLoader;
    CloseupMgr mCloseupMgr;
    FightingBuilder mFightingBuilder;
    const std::vector<const char*> mWindows, mPlates;
    int mSpeed = 1;  // the player's own speed, restored when he leaves
};

}  // namespace VurHotfixRunTime
