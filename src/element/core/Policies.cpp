#include "element/core/Policies.h"

#include "element/core/Element.h"

namespace ElementFramework {

namespace {
const auto sPolicy = Describe<Policy, Object>();
const auto sAll = Describe<FilterAll, Policy>();
const auto sElements = Describe<ElementPolicy, Policy>().Field("Filter", &ElementPolicy::Filter);
const auto sFilterElement = Describe<FilterElemnt, ElementPolicy>();
const auto sDiscard = Describe<DiscardFilter, ElementPolicy>();
const auto sDepend = Describe<DependFilter, ElementPolicy>();
const auto sCapture = Describe<CaptureFilter, ElementPolicy>().Field("Event", &CaptureFilter::Event);
const auto sGroup = Describe<FilterGroup, Policy>().Field("Filter", &FilterGroup::Filter);
}  // namespace

Element& Policy::Holder() { return *GetRoot<Element>(); }
void Policy::OnAdd(std::function<void(Element& newcomer)> judge) { mHook = Holder().EventOnAdd.Add(std::move(judge)); }
void Policy::OnRemove(std::function<void(Element& leaver)> judge) {
    mHook = Holder().EventOnRemove.Add(std::move(judge));
}
void Policy::Dismiss(Element& element) {
    if (Entity* host = Holder().Parasitifer) host->DetachElement(element);
}

bool ElementPolicy::Matches(const Element& element) const {
    return std::ranges::any_of(Filter, [&](const auto& one) { return one->ElementID == element.OriginalID; });
}

void FilterAll::OnEnter() {
    OnAdd([this](Element& newcomer) { Dismiss(newcomer); });
}

void FilterElemnt::OnEnter() {
    OnAdd([this](Element& newcomer) {
        if (Matches(newcomer)) Dismiss(newcomer);
    });
}

void FilterGroup::OnEnter() {
    OnAdd([this](Element& newcomer) {
        const auto isThis = [&](const auto& one) { return one->GroupName == newcomer.GroupName; };
        if (std::ranges::any_of(Filter, isThis)) Dismiss(newcomer);
    });
}

void DiscardFilter::OnEnter() {
    OnAdd([this](Element& newcomer) {
        if (Matches(newcomer)) Dismiss(Holder());
    });
}

// Removes the policy's element when an element in Filter leaves, unless the host has another copy of the leaver.
void DependFilter::OnEnter() {
    OnRemove([this](Element& leaver) {
        const Entity* host = Holder().Parasitifer;
        if (Matches(leaver) && host && !host->Has(leaver.OriginalID, &leaver)) Dismiss(Holder());
    });
}

void CaptureFilter::OnEnter() {
    OnAdd([this](Element& newcomer) {
        if (!Matches(newcomer)) return;
        Holder().Parameter = newcomer.Parameter;
        Event->setValue(true);
    });
}

}  // namespace ElementFramework
