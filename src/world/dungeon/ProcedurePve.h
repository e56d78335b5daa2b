#pragma once
#include "world/dungeon/PVEGameBuilder.h"
#include "world/procedures/LoadingProcedure.h"

namespace VurHotfixRunTime {

// In a dungeon run.
class ProcedurePve final : public LoadingProcedure {
public:
    ProcedurePve() : LoadingProcedure(EProcedureType::Pve) {}
    void PreLoadRes() override;
    void OnEnter(Machine& owner) override;
    void OnUpdate(Machine& owner, float deltaTime) override;
    void OnLeave(Machine& owner, bool isShutdown) override;

private:
    void OnEventGameStart();
    PVEGameBuilder mPVEGameBuilder;
};

}  // namespace VurHotfixRunTime
