#include "element/core/ElementState.h"

namespace ElementFramework {

namespace {

using VurHotfixFramework::Describe;

const auto sTransition = Describe<Transition, Object>()
                             .Field("Conditions", &Transition::Conditions)
                             .Field("Destination", &Transition::Destination);
const auto sState = Describe<ElementState, Object>()
                        .Field("mElement", &ElementState::mElement)
                        .Field("m_Nodes", &ElementState::m_Nodes)
                        .Field("mTransition", &ElementState::mTransition);

}  // namespace

// ---- Transition

void Transition::OnStart() {
    for (const auto& node : Conditions) Named(*node, [&] { node->OnStart(); });
}

// All are asked each time: some of them do something.
bool Transition::OnUpdate() {
    bool holds = true;
    for (const auto& node : Conditions)
        if (Named(*node, [&] { return node->OnUpdate(); }) <= 0) holds = false;
    return holds;
}

void Transition::OnExit() {
    for (const auto& node : Conditions) Named(*node, [&] { node->OnExit(); });
}

// ---- ElementState

ElementState::ElementState() : mElement(std::make_shared<Element>()) { mElement->parent = this; }

void ElementState::OnStart() {
    mSequence.parent = this;
    mSequence.childs = m_Nodes;
    mSequence.OnStart();
    mElement->OnEnter(nullptr);
    for (const auto& transition : mTransition) transition->OnStart();
}

ElementState& ElementState::OnUpdate() {
    mSequence.OnUpdate();
    for (const auto& transition : mTransition)
        if (transition->OnUpdate()) return FindDestination(transition->Destination);
    mElement->OnUpdate();
    return *this;
}

void ElementState::OnExit() {
    mSequence.OnExit();
    for (const auto& transition : mTransition) transition->OnExit();
    mElement->OnExit();
}

void ElementState::OnElementExit() {
    mSequence.OnElementExit();
    for (const auto& transition : mTransition)
        for (const auto& node : transition->Conditions) node->OnElementExit();
    mElement->OnExit();
}

ElementState& ElementState::FindDestination(int destination) {
    if (const Element* element = GetRootForType<Element>())
        for (const auto& state : element->mState)
            if (state->InstanceID == destination) return *state;
    return *this;
}

}  // namespace ElementFramework
