#pragma once
#include <set>

#include "element/core/Entity.h"

namespace ElementFramework {

class ElementState;
class Policy;

// A state machine: one state runs at a time, until one of its transitions leads to another. Each host gets an element
// of its own, made from the template that a file brought.
class Element final : public Object {
public:
    Element();
    ~Element() override;
    static std::shared_ptr<Element> Instantiate(int id);

    int OriginalID = 0;  // the id of the template it was made from
    std::string GroupName;
    std::vector<std::shared_ptr<Policy>> mPolicy;
    std::vector<std::shared_ptr<ElementState>> mState;
    std::vector<std::shared_ptr<Variable>> mVariables;  // shared by its nodes: their variables link to these
    std::vector<std::shared_ptr<Variable>> Parameter;   // given by whoever attached the element
    Entity* Parasitifer = nullptr;                      // the element's host

    // ---- Called by the host, or by the state that holds this as its inner element; an inner element has no host
    void OnEnter(Entity* host);
    void OnUpdate();
    void OnExit();
    Event<Element&> EventOnAdd, EventOnRemove, EventOnExit;
    Event<Entity*> EventOnEnter;
    Event<> EventOnUpdate;

    // Runs a function and logs its error, but the same error only once.
    void RunGuarded(const std::function<void()>& step);

private:
    ElementState *DefaultState = nullptr, *CurrentState = nullptr;  // the state that runs, and the one to run next
    std::set<std::string> mErrors;                                  // texts of the errors logged so far
};

}  // namespace ElementFramework
