#include "element/nodes/Stages.h"

#include "element/core/Entity.h"
#include "engine/Log.h"

namespace ElementFramework {

namespace {

using VurHotfixFramework::Describe;

const auto sUpdate = Describe<UpdateBase, BTBase>();
const auto sFixed = Describe<FixeUpdate, UpdateBase>();
const auto sLate = Describe<LateUpdate, UpdateBase>();
const auto sTable = Describe<Vartable, Object>().Field("Form", &Vartable::Form).Field("To", &Vartable::To);
const auto sConvert = Describe<Convert, BTBase>().Field("FormTo", &Convert::FormTo);

}  // namespace

// ---- UpdateBase

void UpdateBase::OnStart() {
    BTBase::OnStart();
    mSequence.parent = this;
    mSequence.childs = childs;
    mSequence.OnStart();
}
int UpdateBase::OnUpdate() { return isPause->getValue() ? 0 : mSequence.OnUpdate(); }
void UpdateBase::OnExit() { mSequence.OnExit(); }

// ---- Stages

FixeUpdate::FixeUpdate() : StageNode(&Entity::FixedUpdate) {}
LateUpdate::LateUpdate() : StageNode(&Entity::LateUpdate) {}

// Nobody waits for an error there.
void StageNode::OnStart() {
    UpdateBase::OnStart();
    Unhook();
    Result = 0;
    mHost = &Host();
    mHook = (mHost->*mStage).Add([this] { engine::Guarded(Name(), [this] { Result = UpdateBase::OnUpdate(); }); });
}

void StageNode::OnExit() {
    UpdateBase::OnExit();
    Unhook();
}

void StageNode::OnElementExit() {
    UpdateBase::OnElementExit();
    Unhook();
}

void StageNode::Unhook() {
    if (Entity* host = std::exchange(mHost, nullptr)) (host->*mStage).Remove(mHook);
}

// ---- Convert

void Convert::OnStart() {
    BTBase::OnStart();
    Forget();
    if (!childs.empty()) Start(0);
}

int Convert::OnUpdate() {
    if (isPause->getValue()) return 0;
    const int result = childs.empty() ? 0 : Update(0);
    for (const auto& pair : FormTo)
        if (pair->Form->getValue() == result) return pair->To->getValue();
    return result;
}

}  // namespace ElementFramework
