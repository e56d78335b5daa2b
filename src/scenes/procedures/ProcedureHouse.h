#pragma once
#include "scenes/procedures/LoadingProcedure.h"
#include "scenes/town/HouseGameBuilder.h"

namespace VurHotfixRunTime {

// Runs the game while the player is in the town.
class ProcedureHouse final : public LoadingProcedure {
public:
    ProcedureHouse() : LoadingProcedure(EProcedureType::House) {}
    void PreLoadRes() override;
    void OnEnter(Machine& owner) override;
    void OnUpdate(Machine& owner, float deltaTime) override;
    void OnLeave(Machine& owner, bool isShutdown) override;

private:
    void OpenHub();

    HouseGameBuilder mHouseGameBuilder;
    int mFrames = 0;  // since the town was entered
};

}  // namespace VurHotfixRunTime
