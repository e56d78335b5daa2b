#include "element/core/Policies.h"

#include "element/core/Entity.h"

namespace ElementFramework {

namespace {

using VurHotfixFramework::Describe;

const auto sPolicy = Describe<Policy, Object>();
const auto sAll = Describe<FilterAll, Policy>();
const auto sTemplates = Describe<TemplateFilter, Policy>().Field("Filter", &TemplateFilter::Filter);
const auto sElement = Describe<FilterElemnt, TemplateFilter>();
const auto sGroup = Describe<FilterGroup, Policy>().Field("Filter", &FilterGroup::Filter);
const auto sDiscard = Describe<DiscardFilter, TemplateFilter>();
const auto sDepend = Describe<DependFilter, TemplateFilter>();
const auto sCapture = Describe<CaptureFilter, TemplateFilter>().Field("Event", &CaptureFilter::Event);

}  // namespace

Element& Policy::Holder() { return *GetRoot<Element>(); }

void Policy::Leave(Element& holder, Element& element) {
    if (holder.Parasitifer) holder.Parasitifer->DetachElement(element);
}

bool TemplateFilter::Names(const Element& element) const {
    return std::ranges::any_of(Filter, [&](const auto& one) { return one->ElementID == element.OriginalID; });
}

void FilterElemnt::OnAdd(Element& newcomer) {
    if (Names(newcomer)) Leave(Holder(), newcomer);
}

void FilterGroup::OnAdd(Element& newcomer) {
    if (std::ranges::any_of(Filter, [&](const auto& group) { return group->GroupName == newcomer.GroupName; }))
        Leave(Holder(), newcomer);
}

void DiscardFilter::OnAdd(Element& newcomer) {
    if (Names(newcomer)) Leave(Holder(), Holder());
}

// One that was refused leaves without having been there.
void DependFilter::OnRemove(Element& leaver) {
    const Entity* host = Holder().Parasitifer;
    if (!host || !Names(leaver)) return;
    const bool remains = std::ranges::any_of(host->Elements(), [&](const auto& element) {
        return element.get() != &leaver && element->OriginalID == leaver.OriginalID;
    });
    if (!remains) Leave(Holder(), Holder());
}

void CaptureFilter::OnAdd(Element& newcomer) {
    if (!Names(newcomer)) return;
    Holder().Parameter = newcomer.Parameter;
    Event->setValue(true);
}

}  // namespace ElementFramework
