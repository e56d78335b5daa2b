#include "element/core/Element.h"

#include "element/core/ElementFile.h"
#include "element/core/ElementState.h"
#include "element/core/Policies.h"
#include "startup/log/Logger.h"

namespace ElementFramework {

static const auto sType = Describe<Element, Object>()
                              .Field("GroupName", &Element::GroupName)
                              .Field("mPolicy", &Element::mPolicy)
                              .Field("mState", &Element::mState)
                              .Field("mVariables", &Element::mVariables);

Element::Element() = default;
Element::~Element() = default;

std::shared_ptr<Element> Element::Instantiate(int id) { return ElementFile::Instantiate(id); }

void Element::OnEnter(Entity* host) {
    for (const auto& variable : mVariables) variable->Share = nullptr;
    Parasitifer = host;
    for (const auto& policy : mPolicy) policy->OnEnter();
    EventOnEnter(host);
    DefaultState = nullptr;
    CurrentState = mState.empty() ? nullptr : mState.front().get();
}

void Element::OnUpdate() {
    if (!CurrentState) return;
    if (CurrentState != DefaultState) {
        if (DefaultState) DefaultState->OnExit();
        DefaultState = CurrentState;
        DefaultState->OnStart();
    }
    CurrentState = DefaultState->OnUpdate();
    EventOnUpdate();
}

void Element::OnExit() {
    if (DefaultState) std::exchange(DefaultState, nullptr)->OnElementExit();
    CurrentState = nullptr;
    for (const auto& policy : mPolicy) policy->OnExit();
    EventOnExit(*this);
}

void Element::RunGuarded(const std::function<void()>& step) {
    try {
        step();
    } catch (const std::exception& error) {
        constexpr size_t kMost = 20;
        if (mErrors.size() < kMost && mErrors.insert(error.what()).second)
            Logger::LogErrorFormat("element {0}: {1}", name, error.what());
    }
}

}  // namespace ElementFramework
