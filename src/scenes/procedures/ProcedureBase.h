#pragma once
#include "framework/events/EventListener.h"
#include "scenes/procedures/ProcedureHelper.h"

namespace VurHotfixRunTime {

// Base of all procedures. The current one carries out requests for another scene.
class ProcedureBase : public VurHotfixFramework::ProcedureBase, public VurHotfixFramework::EventListener {
public:
    explicit ProcedureBase(EProcedureType type) : mProcedureType(type) {}
    EProcedureType ProcedureType() const { return mProcedureType; }

    void OnInit(Machine& owner) override;
    void OnEnter(Machine& owner) override;
    void OnLeave(Machine& owner, bool isShutdown) override;

protected:
    Machine& Owner() const { return *mProcedureOwner; }

private:
    void OnEventSceneTrans(const ProcedureEvents::TransProcedureArgs& event);
    void OnEventRestartCurrProcedure();
    void Go(EProcedureType next, EProgressType progress);

    const EProcedureType mProcedureType;
    Machine* mProcedureOwner = nullptr;
};

// Loads what a procedure needs before it is entered, while the change of scene is still covered.
class IProcedureLoadRes {
public:
    virtual ~IProcedureLoadRes() = default;
    virtual void PreLoadRes() = 0;
    virtual int LoadProgress() const = 0;  // what is loaded, in percent
};

}  // namespace VurHotfixRunTime
