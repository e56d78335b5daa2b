#include "framework/ControllerManager.h"

namespace VurHotfixFramework {

ControllerBase*& ControllerManager::Known(size_t type) {
    if (type >= mKnown.size()) mKnown.resize(type + 1);
    return mKnown[type];
}

// Updates all controllers. A controller made during these updates gets its first one in the next frame.
void ControllerManager::Update(float deltaTime) {
    for (size_t i = 0, count = mControllers.size(); i < count; ++i) {
        ControllerBase& controller = *mControllers[i];
        RunGuarded(typeid(controller), [&] { controller.Update(deltaTime); });
    }
}

void ControllerManager::Reset() {
    for (size_t i = 0; i < mControllers.size(); ++i) {
        ControllerBase& controller = *mControllers[i];
        RunGuarded(typeid(controller), [&] { controller.Reset(); });
    }
}

void ControllerManager::Shutdown() {
    Reset();
    mKnown.clear();
    mControllers.clear();
}

}  // namespace VurHotfixFramework
