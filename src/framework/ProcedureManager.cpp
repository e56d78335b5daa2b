#include "framework/ProcedureManager.h"

namespace VurHotfixFramework {

void ProcedureBase::OnEnter(Machine&) { Logger::LogFormat("Enter '{0}' procedure.", FullName(typeid(*this))); }

void ProcedureBase::OnLeave(Machine&, bool) { Logger::LogFormat("Leave '{0}' procedure.", FullName(typeid(*this))); }

void ProcedureManager::Initialize(FsmManager& fsmManager) {
    mFsmManager = &fsmManager;
    mProcedureFsm = &fsmManager.CreateFsm(*this);
}

ProcedureBase* ProcedureManager::CurrentProcedure() const {
    return IsReady() ? static_cast<ProcedureBase*>(mProcedureFsm->CurrentState()) : nullptr;
}

float ProcedureManager::CurrentProcedureTime() const { return IsReady() ? mProcedureFsm->CurrentStateTime() : 0; }

bool ProcedureManager::IsReady() const {
    if (!mProcedureFsm) Logger::LogError("You must initialize procedure first.");
    return mProcedureFsm != nullptr;
}

void ProcedureManager::Shutdown() {
    if (mProcedureFsm) mFsmManager->DestroyFsm<ProcedureManager>();
    mProcedureFsm = nullptr;
    mFsmManager = nullptr;
}

}  // namespace VurHotfixFramework
