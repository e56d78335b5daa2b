#pragma once
#include "framework/ObjectManager.h"
#include "framework/ObjectPoolManager.h"
#include "framework/TypeName.h"

namespace VurHotfixFramework {

class Entity;

// A pool object that goes back by itself when it is disposed.
class ObjectDisposer : public IPoolObject {
public:
    virtual void Dispose();
};

class Component : public ObjectDisposer {
public:
    Entity* Parent() const { return mParent; }
    template <class T>
    T* GetParent() const {
        return dynamic_cast<T*>(mParent);
    }

private:
    friend class ComponentFactory;
    Entity* mParent = nullptr;
};

// Makes pooled objects and wakes them. Arguments must have the very types that the awake hook takes; name them where
// they would differ: EntityFactory::Create<Unit, int64_t, uint32_t>(uuid, 7).
class EntityFactory {
public:
    template <class T, class... A>
    static std::shared_ptr<T> Create(A... arguments) {
        return Wake(Spawn<T>(), arguments...);
    }
    template <class T, class... A>
    static std::shared_ptr<T> CreateWithId(int64_t id, A... arguments) {
        auto entity = Spawn<T>();
        entity->SetId(id);
        return Wake(std::move(entity), arguments...);
    }

protected:
    template <class T>
    static std::shared_ptr<T> Spawn() {
        return GameModuleManager::GetModule<ObjectPoolManager>()->template GetObjectPool<T>().Spawn();
    }
    template <class T, class... A>
    static std::shared_ptr<T> Wake(std::shared_ptr<T> object, A... arguments) {
        if (auto* manager = GameModuleManager::GetModule<ObjectManager>()) manager->Awake<A...>(object, arguments...);
        return object;
    }
};

class ComponentFactory : EntityFactory {
public:
    template <class T, class... A>
    static std::shared_ptr<T> Create(Entity& entity, A... arguments) {
        auto component = Spawn<T>();
        static_cast<Component&>(*component).mParent = &entity;
        return Wake(std::move(component), arguments...);
    }
};

// Something on a map or in a fight, made of components, one of each class; they end with it.
class Entity : public Component {
public:
    template <class K, class... A>
    K* AddComponent(A... arguments) {
        if (GetComponent<K>())
            throw std::logic_error("AddComponent, component already exist, id: " + std::to_string(Id()) +
                                   ", component: " + std::string(ShortName(typeid(K))));
        auto component = ComponentFactory::Create<K, A...>(*this, arguments...);
        mComponents.push_back(component);
        return component.get();
    }
    template <class K>
    K* GetComponent() const {
        return static_cast<K*>(Find(typeid(K)));
    }
    template <class K>
    void RemoveComponent() {
        RemoveComponent(typeid(K));
    }
    void RemoveComponent(const std::type_info& type);
    std::vector<Component*> GetComponents() const;

    void Dispose() override;

private:
    Component* Find(const std::type_info& type) const;
    std::vector<std::shared_ptr<Component>> mComponents;
};

}  // namespace VurHotfixFramework
