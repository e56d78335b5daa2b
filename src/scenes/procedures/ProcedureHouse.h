#pragma once
#include "scenes/procedures/LoadingProcedure.h"
#include "scenes/town/HouseGameBuilder.h"

namespace VurHotfixRunTime {

// In the town.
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
    int mFrames = 0;  // since it was entered
};

}  // namespace VurHotfixRunTime
