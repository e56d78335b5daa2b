#include "scenes/procedures/ProcedureBase.h"

#include "scenes/procedures/ProcedureChangeScene.h"

namespace VurHotfixRunTime {

void ProcedureBase::OnInit(Machine& owner) { mProcedureOwner = &owner; }

void ProcedureBase::OnEnter(Machine& owner) {
    VurHotfixFramework::ProcedureBase::OnEnter(owner);
    Listen<ProcedureEvents::TransProcedureArgs>(&ProcedureBase::OnEventSceneTrans);
    Listen<ProcedureEvents::RestartCurrentProcedureArgs>(&ProcedureBase::OnEventRestartCurrProcedure);
}

void ProcedureBase::OnLeave(Machine& owner, bool isShutdown) {
    VurHotfixFramework::ProcedureBase::OnLeave(owner, isShutdown);
    StopListening();
}

void ProcedureBase::OnEventSceneTrans(const ProcedureEvents::TransProcedureArgs& event) {
    const EProcedureType next = event.NextProcedure;
    if (const auto scene = ProcedureHelper::AssignSceneIdByProcedureType(next))
        ProcedureDataCache::ChangeSceneID = *scene;
    Go(next, next == EProcedureType::PvpReal ? EProgressType::PVPLoading : EProgressType::Loading);
}

// Loads the current scene again; during a change of scene, loads the next one.
void ProcedureBase::OnEventRestartCurrProcedure() {
    const bool isOnTheWay = mProcedureType == EProcedureType::ChangeScene;
    Go(isOnTheWay ? ProcedureDataCache::NxProcedure : mProcedureType, EProgressType::Waiting);
}

void ProcedureBase::Go(EProcedureType next, EProgressType progress) {
    ProcedureDataCache::NxProcedure = next;
    ProcedureDataCache::ProgressType = progress;
    ChangeState<ProcedureChangeScene>(Owner());
}

}  // namespace VurHotfixRunTime
