#pragma once
#include "element/core/Composites.h"
#include "element/core/Element.h"

namespace ElementFramework {

// Leads to another state as soon as all its conditions hold in the same update.
class Transition final : public Object {
public:
    void OnStart();
    bool OnUpdate();
    void OnExit();

    List<Node> Conditions;
    int Destination = 0;  // InstanceID of a state
};

// What an element does until a transition leads on: its nodes, one after the other, and an element of its own.
class ElementState final : public Object {
public:
    ElementState();
    void OnStart();
    ElementState& OnUpdate();  // the one to run next
    void OnExit();
    void OnElementExit();

    std::shared_ptr<Element> mElement;
    List<Node> m_Nodes;
    List<Transition> mTransition;

private:
    ElementState& FindDestination(int destination);
    Sequence mSequence;
};

}  // namespace ElementFramework
