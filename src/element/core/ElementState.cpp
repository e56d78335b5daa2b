#include "element/core/ElementState.h"

namespace ElementFramework {

static const auto sTransition = Describe<Transition, Object>()
                                    .Field("Conditions", &Transition::Conditions)
                                    .Field("Destination", &Transition::Destination);
static const auto sState = Describe<ElementState, Object>()
                               .Field("mElement", &ElementState::mElement)
                               .Field("m_Nodes", &ElementState::m_Nodes)
                               .Field("mTransition", &ElementState::mTransition);

void Transition::OnStart() {
    for (const auto& node : Conditions) node->Start();
}

// Returns whether all conditions hold. Updates every condition each time: some count their updates.
bool Transition::OnUpdate() {
    bool isFulfilled = true;
    for (const auto& node : Conditions) isFulfilled &= node->Update() > 0;
    return isFulfilled;
}

void Transition::OnExit() {
    for (const auto& node : Conditions) node->Exit();
}

void Transition::OnElementExit() {
    for (const auto& node : Conditions) node->End();
}

ElementState::ElementState() : mElement(std::make_shared<Element>()) { mElement->parent = mSequence.parent = this; }
ElementState::~ElementState() = default;

void ElementState::OnStart() {
    mSequence.childs = m_Nodes;
    mSequence.Start();
    mElement->OnEnter(nullptr);
    for (const auto& transition : mTransition) transition->OnStart();
}

ElementState* ElementState::OnUpdate() {
    mSequence.Update();
    for (const auto& transition : mTransition)
        if (transition->OnUpdate()) return FindDestination(transition->Destination);
    mElement->OnUpdate();
    return this;
}

void ElementState::OnExit() {
    mSequence.Exit();
    for (const auto& transition : mTransition) transition->OnExit();
    mElement->OnExit();
}

void ElementState::OnElementExit() {
    mSequence.End();
    for (const auto& transition : mTransition) transition->OnElementExit();
    mElement->OnExit();
}

// Returns the state with this id, or this state itself when there is none.
ElementState* ElementState::FindDestination(int destination) {
    for (const auto& state : GetRootForType<Element>()->mState)
        if (state->InstanceID == destination) return state.get();
    return this;
}

}  // namespace ElementFramework
