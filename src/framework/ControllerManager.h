#pragma once
#include "framework/ControllerBase.h"

namespace VurHotfixFramework {

class ControllerManager final : public GameModuleBase {
public:
    // Returns the controller of class T, initialised. It lives until the end of the run.
    template <class T>
    T& Get() {
        ControllerBase* known = Known(TypeNumber<T>());
        T* controller = known ? static_cast<T*>(known) : FindOrMake<T>();
        if (!known) Known(TypeNumber<T>()) = controller;
        if (!controller->IsInited()) controller->Init();
        return *controller;
    }
    // Resets all controllers; each is initialised again when it is next asked for.
    void Reset();

    void Update(float deltaTime) override;
    void Shutdown() override;

private:
    template <class T>
    T* FindOrMake() {
        for (const auto& controller : mControllers)
            if (auto* found = dynamic_cast<T*>(controller.get())) return found;
        mControllers.push_back(std::make_unique<T>());
        return static_cast<T*>(mControllers.back().get());
    }
    ControllerBase*& Known(size_t type);

    std::vector<std::unique_ptr<ControllerBase>> mControllers;
    std::vector<ControllerBase*> mKnown;  // controllers found before, by the number of the type asked for
};

}  // namespace VurHotfixFramework
