#pragma once
#include "standard.h"

namespace VurHotfixFramework {

// One of the framework's managers, updated every frame from the highest priority to the lowest.
class GameModuleBase {
public:
    virtual ~GameModuleBase() = default;
    virtual int Priority() const { return 0; }
    virtual void Update(float deltaTime) {}
    virtual void LateUpdate(float deltaTime) {}
    virtual void Shutdown() {}
};

// Owns the modules. Those of equal priority are updated in the order of their making. Main thread only.
class GameModuleManager {
public:
    template <class T>
    static T* CreateModule() {
        auto module = std::make_unique<T>();
        T* made = module.get();
        Insert(std::move(module));
        return made;
    }
    // Returns the first module, in the order of updates, that is a T; null without one.
    template <class T>
    static T* GetModule() {
        for (const auto& module : sModules)
            if (auto* found = dynamic_cast<T*>(module.get())) return found;
        return nullptr;
    }
    static void Update(float deltaTime);
    static void LateUpdate(float deltaTime);
    // Shuts all modules down, the last one first, destroys them and empties the reference pool.
    static void Shutdown();

private:
    static void Insert(std::unique_ptr<GameModuleBase> module);
    static inline std::vector<std::unique_ptr<GameModuleBase>> sModules;
};

}  // namespace VurHotfixFramework
