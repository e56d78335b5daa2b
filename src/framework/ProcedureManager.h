#pragma once
#include "framework/objects/Fsm.h"

namespace VurHotfixFramework {

class ProcedureManager;

// One phase of the game: the version check, the login, a scene.
class ProcedureBase : public FsmState<ProcedureManager> {
public:
    using Machine = Fsm<ProcedureManager>;
    void OnEnter(Machine& fsm) override;
    void OnLeave(Machine& fsm, bool isShutdown) override;
};

// Moves the game from procedure to procedure. The FSM manager updates the machine.
class ProcedureManager final : public GameModuleBase {
public:
    void Initialize(FsmManager& fsmManager);

    template <class T>
    void AddProcedure() {
        if (mProcedureFsm) mProcedureFsm->AddState<T>();
    }
    template <class T>
    void StartProcedure() {
        if (IsReady()) mProcedureFsm->Start<T>();
    }
    template <class T>
    bool HasProcedure() const {
        return IsReady() && mProcedureFsm->HasState<T>();
    }
    template <class T>
    T* GetProcedure() const {
        return IsReady() ? mProcedureFsm->GetState<T>() : nullptr;
    }
    ProcedureBase* CurrentProcedure() const;
    float CurrentProcedureTime() const;  // seconds since the procedure began

    int Priority() const override { return -10; }
    void Shutdown() override;

private:
    bool IsReady() const;
    FsmManager* mFsmManager = nullptr;
    Fsm<ProcedureManager>* mProcedureFsm = nullptr;
};

}  // namespace VurHotfixFramework
