#pragma once
#include "battle/dungeon/PVEFightingPlot.h"
#include "battle/dungeon/PVEGameBuilder.h"
#include "scenes/procedures/LoadingProcedure.h"

namespace VurHotfixRunTime {

// Runs the game while the player is in a dungeon run.
class ProcedurePve final : public LoadingProcedure {
public:
    ProcedurePve() : LoadingProcedure(EProcedureType::Pve) {}
    void PreLoadRes() override;
    void OnEnter(Machine& owner) override;
    void OnUpdate(Machine& owner, float deltaTime) override;
    void OnLeave(Machine& owner, bool isShutdown) override;

private:
    void OnEventGameStart();
    void ShowRun();
    void PlotFinish();

    PVEGameBuilder mPVEGameBuilder;
    std::unique_ptr<PVEFightingPlot> mPVEFightingPlot;  // the story fight before the run; null when there is none
};

}  // namespace VurHotfixRunTime
