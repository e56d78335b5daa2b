#pragma once
#include "framework/objects/ObjectManager.h"
#include "framework/registry/TypeName.h"

namespace VurHotfixFramework {

class Entity;

// An object with a life: Awake takes the arguments of its creation, updates run every frame, Dispose ends it.
//
//   class Burning final : public Component {
//   public:
//       void Awake(Unit* owner, float seconds) { ... }
//       void Update() override { ... }
//   };
//   unit->AddComponent<Burning>(unit, 3);
class Component : public std::enable_shared_from_this<Component> {
public:
    Component();
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;
    virtual ~Component() = default;

    void Awake() {}
    virtual void Start() {}  // before the first Update
    virtual void Update() {}
    virtual void LateUpdate() {}
    // Ends the object's updates. It is freed at the frame's end or later; overrides release what they hold at once.
    virtual void Dispose();
    bool IsDispose() const { return mIsDispose; }

    int64_t Id() const { return mId; }
    void SetId(int64_t id) { mId = id; }
    Entity* Parent() const { return mParent; }
    template <class T>
    T* GetParent() const {
        return dynamic_cast<T*>(mParent);
    }

private:
    friend class Entity;
    friend class EntityFactory;
    template <class T>
    static std::shared_ptr<T> Make() {
        return std::shared_ptr<T>(new T(), End);
    }
    template <class T, class... A>
    static void Wake(const std::shared_ptr<T>& object, A&&... arguments) {
        Register(object);
        try {
            object->Awake(std::forward<A>(arguments)...);
        } catch (...) {
            object->Dispose();
            throw;
        }
    }
    static void Register(const std::shared_ptr<Component>& object);
    static void End(Component* object);  // runs when nobody keeps the object any more

    int64_t mId;
    Entity* mParent = nullptr;
    bool mIsDispose = false;
};

// Makes entities: EntityFactory::Create<Player>(uuid, unitID). An entity ends by Dispose, or when nobody keeps it.
class EntityFactory {
public:
    template <class T, class... A>
    static std::shared_ptr<T> Create(A&&... arguments) {
        const auto entity = Component::Make<T>();
        Component::Wake(entity, std::forward<A>(arguments)...);
        return entity;
    }
    template <class T, class... A>
    static std::shared_ptr<T> CreateWithId(int64_t id, A&&... arguments) {
        const auto entity = Component::Make<T>();
        entity->SetId(id);
        Component::Wake(entity, std::forward<A>(arguments)...);
        return entity;
    }
};

// An object on a map or in a fight. It has components, at most one of each class, which end with it.
class Entity : public Component {
public:
    template <class K, class... A>
    K* AddComponent(A&&... arguments) {
        if (GetComponent<K>())
            throw std::logic_error("AddComponent, component already exist, id: " + std::to_string(Id()) +
                                   ", component: " + std::string(ShortName(typeid(K))));
        const auto component = Make<K>();
        component->mParent = this;
        Wake(component, std::forward<A>(arguments)...);
        mComponents.push_back(component);
        return component.get();
    }
    // Returns the component of this class or of a derived one, or null.
    template <class K>
    K* GetComponent() const {
        for (const auto& component : mComponents)
            if (auto* found = dynamic_cast<K*>(component.get())) return found;
        return nullptr;
    }
    template <class K>
    void RemoveComponent() {
        Remove(GetComponent<K>());
    }
    std::vector<Component*> GetComponents() const;

    void Dispose() override;

private:
    void Remove(const Component* component);
    std::vector<std::shared_ptr<Component>> mComponents;
};

}  // namespace VurHotfixFramework
