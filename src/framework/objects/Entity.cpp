#include "framework/objects/Entity.h"

#include "engine/Log.h"
#include "startup/basics/IdGenerater.h"

namespace VurHotfixFramework {

Component::Component() : mId(IdGenerater::GenerateId()) {}

void Component::Register(const std::shared_ptr<Component>& object) {
    if (auto* objects = GameModuleManager::GetModule<ObjectManager>()) objects->Add(object);
}

void Component::End(Component* object) {
    engine::RunGuarded(ShortName(typeid(*object)), [object] { object->Dispose(); });
    delete object;
}

void Component::Dispose() {
    if (std::exchange(mIsDispose, true)) return;
    auto* objects = GameModuleManager::GetModule<ObjectManager>();
    auto self = weak_from_this().lock();  // null when the object ends because nobody keeps it
    if (self && objects) objects->KeepDisposed(std::move(self));
}

void Entity::Remove(const Component* component) {
    const auto found = std::ranges::find(mComponents, component, [](const auto& one) { return one.get(); });
    if (found == mComponents.end()) return;
    const auto removed = *found;
    mComponents.erase(found);
    removed->Dispose();
}

std::vector<Component*> Entity::GetComponents() const {
    std::vector<Component*> components;
    for (const auto& component : mComponents) components.push_back(component.get());
    return components;
}

void Entity::Dispose() {
    if (IsDispose()) return;
    Component::Dispose();
    for (const auto& component : std::exchange(mComponents, {}))
        engine::RunGuarded(ShortName(typeid(*component)), [&] { component->Dispose(); });
}

}  // namespace VurHotfixFramework
