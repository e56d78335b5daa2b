/*
 * Runs a chain of active states, linked from the current one through each state's child. An event
 * walks down that chain, and each state with a fitting target is replaced by it at its own level;
 * the parent link decides where the target is attached.
 */
#include "startup/basics/SimpleFsm.h"

#include "startup/log/Logger.h"

namespace VurBaseFramework {

void SimpleFsm::State::SetChild(State& child) {
    child.mParent = this;
    mChild = &child;
}

SimpleFsm::State* SimpleFsm::State::React(uint32_t event) const {
    const auto found = mTransition.find(event);
    return found == mTransition.end() ? nullptr : found->second;
}

void SimpleFsm::State::Enter() {
    if (mFuncEnter) mFuncEnter(*this);
    if (mChild) mChild->Enter();
}

void SimpleFsm::State::Exit() {
    if (mFuncExit) mFuncExit(*this);
}

void SimpleFsm::State::Update() {
    if (mFuncUpdate) mFuncUpdate(*this);
    if (mChild) mChild->Update();
}

void SimpleFsm::SetCurState(State& state) {
    if (mCurState) return Logger::LogError("[FSM] Error! 除了设置状态机初始状态外，不允许再强制设置状态。");
    mCurState = &state;
    state.Enter();
}

void SimpleFsm::Update() {
    if (mCurState) mCurState->Update();
}

bool SimpleFsm::React(uint32_t event) {
    if (!mCurState) return false;
    // Set before the event is offered, so it equals the current state when nothing at the top
    // follows.
    mLastState = mCurState;
    return React(mCurState, event);
}

bool SimpleFsm::React(State* start, uint32_t event) {
    State* first = nullptr;
    // Asks each active state. A state that is left keeps its child, so the loop goes on down the old chain.
    for (State* state = start; state; state = state->GetChild()) {
        State* target = state->React(event);
        // Only siblings can replace each other: a target with another owner counts as no target.
        if (!target || target->GetOwner() != state->GetOwner()) continue;
        if (!first) first = target;
        Follow(*state, *target, event);
    }
    if (!first) return false;
    // The entered state's own sub-states get the event too. If A with child a1 goes to B, a1 is
    // asked in the loop above and B's child here.
    React(first->GetChild(), event);
    return true;
}

void SimpleFsm::Follow(State& from, State& to, uint32_t event) {
    if (State* parent = from.GetParent())
        parent->SetChild(to);
    else
        mCurState = &to;
    if (bIsDebug) Logger::LogFormat("[FSM] {0}-->{1} Event:{2}", from.Name(), to.Name(), event);
    // The links already point to the new state, so both callbacks see it as active.
    from.Exit();
    to.Enter();
}

bool SimpleFsm::CanReact(uint32_t event) const {
    for (const State* state = mCurState; state; state = state->GetChild()) {
        const State* target = state->React(event);
        if (target && target->GetOwner() == state->GetOwner()) return true;
    }
    return false;
}

}  // namespace VurBaseFramework
