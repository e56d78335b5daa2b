#pragma once
#include "framework/objects/GameModule.h"

namespace VurHotfixFramework {

class Component;

// Gives the living entities and components their turn every frame, in the order in which they woke. Those that wake
// meanwhile have their first turn in the next pass.
class ObjectManager final : public GameModuleBase {
public:
    using Object = std::shared_ptr<Component>;

    void Add(const Object& object) { mWoken.push_back(object); }
    // One that was disposed may still be in the middle of something: it stays until the frame is over.
    void Keep(Object object) { mDisposed.push_back(std::move(object)); }

    void Update(float deltaTime) override;
    void LateUpdate(float deltaTime) override;
    void Shutdown() override { mDisposed.clear(); }

private:
    using Objects = std::vector<std::weak_ptr<Component>>;
    static void Pass(const Objects& objects, void (Component::*step)());

    Objects mWoken, mObjects;  // those without a turn yet, and all others
    std::vector<Object> mDisposed;
};

}  // namespace VurHotfixFramework
