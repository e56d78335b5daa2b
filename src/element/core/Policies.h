#pragma once
#include "element/core/Element.h"

namespace ElementFramework {

// Says who may live beside its element, or reacts to who comes and goes. It holds as long as its element lives, or the
// state that it belongs to.
class Policy : public Object {
public:
    virtual void OnAdd(Element& newcomer) {}
    virtual void OnRemove(Element& leaver) {}

protected:
    Element& Holder();  // the whole element, also for a state's policies
    static void Leave(Element& holder, Element& element);
};

// Nobody else may come.
class FilterAll final : public Policy {
public:
    void OnAdd(Element& newcomer) override { Leave(Holder(), newcomer); }
};

// Those that are made from certain templates.
class TemplateFilter : public Policy {
public:
    List<ElementVar> Filter;

protected:
    bool Names(const Element& element) const;
};

class FilterElemnt final : public TemplateFilter {  // may not come
public:
    void OnAdd(Element& newcomer) override;
};
class FilterGroup final : public Policy {  // whole groups may not come
public:
    void OnAdd(Element& newcomer) override;
    List<GroupVar> Filter;
};
class DiscardFilter final : public TemplateFilter {  // the holder leaves when one of them comes
public:
    void OnAdd(Element& newcomer) override;
};
class DependFilter final : public TemplateFilter {  // the holder leaves with the last of them
public:
    void OnRemove(Element& leaver) override;
};
// Takes over the parameters of one that comes, and says so.
class CaptureFilter final : public TemplateFilter {
public:
    void OnAdd(Element& newcomer) override;
    std::shared_ptr<TriggerVar> Event = std::make_shared<TriggerVar>();
};

}  // namespace ElementFramework
