#pragma once
#include <set>

#include "element/core/Entity.h"

namespace ElementFramework {

class ElementState;
class Policy;

// A state machine: one state runs at a time, until one of its transitions leads to another. Made anew for each host
// from the template that a file brought.
class Element final : public Object {
public:
    Element();
    ~Element() override;
    static std::shared_ptr<Element> Instantiate(int id);

    int OriginalID = 0;  // of its template
    std::string GroupName;
    std::vector<std::shared_ptr<Policy>> mPolicy;
    std::vector<std::shared_ptr<ElementState>> mState;
    std::vector<std::shared_ptr<Variable>> mVariables;  // those of its nodes stand for them
    std::vector<std::shared_ptr<Variable>> Parameter;   // what it was given on its way
    Entity* Parasitifer = nullptr;                      // its host

    // ---- By its host, or by the state whose inner element it is; that one has no host
    void OnEnter(Entity* host);
    void OnUpdate();
    void OnExit();
    Event<Element&> EventOnAdd, EventOnRemove, EventOnExit;
    Event<Entity*> EventOnEnter;
    Event<> EventOnUpdate;

    // An error goes to the log with its place, each one once.
    void Guarded(const std::function<void()>& step);

private:
    ElementState *DefaultState = nullptr, *CurrentState = nullptr;  // started; to be run next
    std::set<std::string> mErrors;                                  // those told
};

}  // namespace ElementFramework
