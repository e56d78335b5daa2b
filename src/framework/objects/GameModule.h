#pragma once
#include "standard.h"

namespace VurHotfixFramework {

// One of the framework's managers, ticked every frame from the highest priority to the lowest.
class GameModuleBase {
public:
    virtual ~GameModuleBase() = default;
    virtual int Priority() const { return 0; }
    virtual void Update(float deltaTime) {}
    virtual void LateUpdate(float deltaTime) {}
    virtual void Shutdown() {}
};

// Owns the modules. Equal priorities tick in the order of their making. Main thread only.
class GameModuleManager {
public:
    template <class T>
    static T* CreateModule() {
        auto module = std::make_unique<T>();
        T* made = module.get();
        Insert(std::move(module));
        return made;
    }
    // The first in tick order that is a T, or none.
    template <class T>
    static T* GetModule() {
        for (const auto& module : sModules)
            if (auto* found = dynamic_cast<T*>(module.get())) return found;
        return nullptr;
    }
    static void Update(float deltaTime);
    static void LateUpdate(float deltaTime);
    // From the last to the first; then no module is left and the reference pool is empty.
    static void Shutdown();

private:
    static void Insert(std::unique_ptr<GameModuleBase> module);
    static inline std::vector<std::unique_ptr<GameModuleBase>> sModules;
};

}  // namespace VurHotfixFramework
