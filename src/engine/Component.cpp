#include "engine/Component.h"

#include "engine/Scene.h"

namespace engine {

bool Component::ActiveAndEnabled() const { return mEnabled && mNode && mNode->ActiveInHierarchy(); }

void Component::SetEnabled(bool enabled) {
    if (mEnabled == enabled) return;
    mEnabled = enabled;
    if (enabled)
        Activate();
    else
        Deactivate();
}

void Component::Activate() {
    if (mState.running || !mState.created || !ActiveAndEnabled()) return;
    mState.running = true;
    if (Runs() && !std::exchange(mState.listed, true)) Scene::List(this);
    OnEnable();
}

void Component::Deactivate() {
    if (!std::exchange(mState.running, false)) return;
    OnDisable();
}

}  // namespace engine
