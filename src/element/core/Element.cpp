#include "element/core/Element.h"

#include "element/core/ElementFile.h"
#include "element/core/ElementState.h"
#include "element/core/Policies.h"

namespace ElementFramework {

static const auto sType = VurHotfixFramework::Describe<Element, Object>()
                              .Field("mPolicy", &Element::mPolicy)
                              .Field("mState", &Element::mState)
                              .Field("mVariables", &Element::mVariables)
                              .Field("GroupName", &Element::GroupName);

void Element::OnEnter(Entity* host) {
    for (const auto& variable : mVariables) variable->Share = nullptr;
    Parasitifer = host;
    mStarted = nullptr;
    mCurrent = mState.empty() ? nullptr : mState.front().get();
}

// A state takes over at the update after the one in which a transition has led to it.
void Element::OnUpdate() {
    if (!mCurrent) return;
    if (mCurrent != mStarted) {
        if (ElementState* before = std::exchange(mStarted, nullptr)) before->OnExit();
        mStarted = mCurrent;
        mStarted->OnStart();
    }
    mCurrent = &mStarted->OnUpdate();
}

void Element::OnExit() {
    mCurrent = nullptr;
    if (ElementState* last = std::exchange(mStarted, nullptr)) last->OnElementExit();
    Parasitifer = nullptr;
}

// Its own policies judge, and those of the state that it is in.
void Element::OnAdd(Element& newcomer) {
    for (const auto& policy : mPolicy) policy->OnAdd(newcomer);
    if (mStarted) mStarted->mElement->OnAdd(newcomer);
    EventOnAdd(newcomer);
}

void Element::OnRemove(Element& leaver) {
    for (const auto& policy : mPolicy) policy->OnRemove(leaver);
    if (mStarted) mStarted->mElement->OnRemove(leaver);
    EventOnRemove(leaver);
}

}  // namespace ElementFramework
