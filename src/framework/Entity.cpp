/*
 * Ends pooled objects and the components they are made of. Disposal marks an object once, then
 * hands it back to the pool of its exact class; an entity does this for itself first and for its
 * components after.
 */
#include "framework/Entity.h"

#include "engine/Log.h"

namespace VurHotfixFramework {

void ObjectDisposer::Dispose() {
    if (IsDispose()) return;
    mIsDispose = true;
    auto* pools = GameModuleManager::GetModule<ObjectPoolManager>();
    if (!IsFromPool() || !pools) return;
    if (auto* pool = pools->GetObjectPoolByType(typeid(*this))) pool->Unspawn(shared_from_this());
}

Component* Entity::Find(const std::type_info& type) const {
    // Compares exact classes: a component of a class derived from the one asked for is not found.
    for (const auto& component : mComponents)
        if (typeid(*component) == type) return component.get();
    return nullptr;
}

void Entity::RemoveComponent(const std::type_info& type) {
    const auto found = std::ranges::find_if(mComponents, [&](auto& component) { return typeid(*component) == type; });
    if (found == mComponents.end()) return;
    // This copy keeps the component alive once the list has let go of it.
    const auto component = *found;
    mComponents.erase(found);
    component->Dispose();
}

std::vector<Component*> Entity::GetComponents() const {
    std::vector<Component*> components;
    for (const auto& component : mComponents) components.push_back(component.get());
    return components;
}

void Entity::Dispose() {
    if (IsDispose()) return;
    // Keeps the entity alive to the end of this call, for its components hold a plain pointer to
    // it.
    const auto self = shared_from_this();
    Component::Dispose();
    for (const auto& component : std::exchange(mComponents, {}))
        engine::Guarded(ShortName(typeid(*component)), [&] { component->Dispose(); });
}

}  // namespace VurHotfixFramework
