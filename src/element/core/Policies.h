#pragma once
#include "element/core/Event.h"
#include "element/core/Variable.h"

namespace ElementFramework {

class Element;
class Entity;

// Decides which elements may share a host with the policy's own element, whenever an element comes or goes.
class Policy : public Object {
public:
    virtual void OnEnter() = 0;
    void OnExit() { mHook.Release(); }

protected:
    Element& Holder();  // the element that this policy belongs to
    void OnAdd(std::function<void(Element& newcomer)> judge);
    void OnRemove(std::function<void(Element& leaver)> judge);
    void Dismiss(Element& element);

private:
    Hook mHook;
};

// Refuses all other elements.
class FilterAll final : public Policy {
public:
    void OnEnter() override;
};

// The base of policies that judge by a list of elements.
class ElementPolicy : public Policy {
public:
    std::vector<std::shared_ptr<ElementVar>> Filter;

protected:
    bool Matches(const Element& element) const;
};
class FilterElemnt final : public ElementPolicy {  // refuses the elements in Filter
public:
    void OnEnter() override;
};
class DiscardFilter final : public ElementPolicy {  // the policy's element leaves when an element in Filter comes
public:
    void OnEnter() override;
};
class DependFilter final : public ElementPolicy {  // the policy's element leaves when one in Filter leaves
public:
    void OnEnter() override;
};
class CaptureFilter final : public ElementPolicy {  // copies the parameters of a newcomer in Filter
public:
    std::shared_ptr<TriggerVar> Event = std::make_shared<TriggerVar>();
    void OnEnter() override;
};

// Refuses the elements whose groups are in Filter.
class FilterGroup final : public Policy {
public:
    std::vector<std::shared_ptr<GroupVar>> Filter;
    void OnEnter() override;
};

}  // namespace ElementFramework
