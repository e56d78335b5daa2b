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
    if (mRunning || !mCreated || !ActiveAndEnabled()) return;
    mRunning = true;
    if (auto* behaviour = dynamic_cast<Behaviour*>(this)) Scene::List(behaviour);
    OnEnable();
}

void Component::Deactivate() {
    if (!mRunning) return;
    mRunning = false;
    OnDisable();
}

}  // namespace engine
