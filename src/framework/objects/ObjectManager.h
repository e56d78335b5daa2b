#pragma once
#include "framework/objects/GameModule.h"

namespace VurHotfixFramework {

class Component;

// Updates the living entities and components every frame, in the order in which they woke. An object that wakes during
// an update gets its own first update in the next frame.
class ObjectManager final : public GameModuleBase {
public:
    using Object = std::shared_ptr<Component>;

    void Add(const Object& object) { mWoken.push_back(object); }
    // Keeps a disposed object until the frame is over: one of its operations may still be running.
    void KeepDisposed(Object object) { mDisposed.push_back(std::move(object)); }

    void Update(float deltaTime) override;
    void LateUpdate(float deltaTime) override;
    void Shutdown() override { mDisposed.clear(); }

private:
    using Objects = std::vector<std::weak_ptr<Component>>;
    static void CallEach(const Objects& objects, void (Component::*step)());

    Objects mWoken, mObjects;  // objects before and after their first update
    std::vector<Object> mDisposed;
};

}  // namespace VurHotfixFramework
