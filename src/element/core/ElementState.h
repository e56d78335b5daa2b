#pragma once
#include "element/core/Composites.h"
#include "element/core/Element.h"

namespace ElementFramework {

// Leads to another state as soon as all its conditions hold.
class Transition final : public Object {
public:
    std::vector<std::shared_ptr<Node>> Conditions;
    int Destination = 0;

    void OnStart();
    bool OnUpdate();
    void OnExit();
    void OnElementExit();
};

// Runs its nodes one after the other, again and again, and an inner element beside them.
class ElementState final : public Object {
public:
    ElementState();
    ~ElementState() override;

    std::vector<std::shared_ptr<Node>> m_Nodes;
    std::vector<std::shared_ptr<Transition>> mTransition;
    std::shared_ptr<Element> mElement;

    void OnStart();
    ElementState* OnUpdate();  // returns the state to be run next
    void OnExit();
    void OnElementExit();

private:
    ElementState* FindDestination(int destination);
    Sequence mSequence;
};

}  // namespace ElementFramework
