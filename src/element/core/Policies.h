#pragma once
#include "element/core/Event.h"
#include "element/core/Variable.h"

namespace ElementFramework {

class Element;
class Entity;

// Says who may stay beside its element; it judges whoever comes or goes while its element, or its state, is there.
class Policy : public Object {
public:
    virtual void OnEnter() = 0;
    void OnExit() { mHook.Release(); }

protected:
    Element& Holder();  // the outermost element
    void OnAdd(std::function<void(Element& newcomer)> judge);
    void OnRemove(std::function<void(Element& leaver)> judge);
    void Dismiss(Element& element);

private:
    Hook mHook;
};

// Nobody else.
class FilterAll final : public Policy {
public:
    void OnEnter() override;
};

// Those that judge by a list of elements.
class ElementPolicy : public Policy {
public:
    std::vector<std::shared_ptr<ElementVar>> Filter;

protected:
    bool Means(const Element& element) const;
};
class FilterElemnt final : public ElementPolicy {  // none of these
public:
    void OnEnter() override;
};
class DiscardFilter final : public ElementPolicy {  // whoever holds it makes room for these
public:
    void OnEnter() override;
};
class DependFilter final : public ElementPolicy {  // and goes with these
public:
    void OnEnter() override;
};
class CaptureFilter final : public ElementPolicy {  // takes what these bring along
public:
    std::shared_ptr<TriggerVar> Event = std::make_shared<TriggerVar>();
    void OnEnter() override;
};

// None of these groups.
class FilterGroup final : public Policy {
public:
    std::vector<std::shared_ptr<GroupVar>> Filter;
    void OnEnter() override;
};

}  // namespace ElementFramework
