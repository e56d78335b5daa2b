#pragma once
#include <typeindex>

#include "framework/GameModule.h"

namespace VurHotfixFramework {

class ObjectDisposer;

// What a facade does for the objects of its class; it implements the hooks it needs.
template <class... A>
struct IAwake {
    virtual void Awake(A... arguments) = 0;
};
struct IStart {  // before the object's first update
    virtual void Start() = 0;
};
struct IUpdate {
    virtual void Update() = 0;
};
struct ILateUpdate {
    virtual void LateUpdate() = 0;
};

class IObjectEventFacade {
public:
    virtual ~IObjectEventFacade() = default;
    virtual const std::type_info& Type() const = 0;

protected:
    ObjectDisposer* mObject = nullptr;

private:
    friend class ObjectManager;
    // Makes an object the facade's current one for the time of a hook; a hook may wake others of its class.
    struct Turn {
        Turn(IObjectEventFacade& facade, ObjectDisposer* object)
            : facade(facade), last(std::exchange(facade.mObject, object)) {}
        ~Turn() { facade.mObject = last; }
        IObjectEventFacade& facade;
        ObjectDisposer* last;
    };
};

// The life of all objects of exactly the class T, apart from their data:
//
//   class BuffFacade : public ObjectEventFacade<BuffComponent>, public IAwake<>, public IUpdate { ... Get()->... };
//   static const ObjectEventFacadeAttribute<BuffFacade> sBuffFacade;
template <class T>
class ObjectEventFacade : public IObjectEventFacade {
public:
    const std::type_info& Type() const override { return typeid(T); }

protected:
    T* Get() const { return static_cast<T*>(mObject); }
};

// Wakes entities and components and updates the living ones every frame, in the order in which they woke.
class ObjectManager final : public GameModuleBase {
public:
    ObjectManager();
    using Object = std::shared_ptr<ObjectDisposer>;

    // Throws std::logic_error when there are arguments and the facade has no hook that takes them.
    template <class... A>
    void Awake(const Object& object, A... arguments) {
        IObjectEventFacade* facade = Add(object);
        if (auto* hook = dynamic_cast<IAwake<A...>*>(facade)) {
            const IObjectEventFacade::Turn turn(*facade, object.get());
            hook->Awake(arguments...);
        } else if (sizeof...(A) > 0) {
            FailAwake(*object, sizeof...(A));
        }
    }

    void Update(float deltaTime) override;
    void LateUpdate(float deltaTime) override;

    static void Register(std::unique_ptr<IObjectEventFacade> (*make)());

private:
    IObjectEventFacade* Add(const Object& object);
    IObjectEventFacade* Facade(const ObjectDisposer& object) const;
    [[noreturn]] static void FailAwake(const ObjectDisposer& object, size_t arguments);
    template <class Hook>
    void Pass(std::vector<Object>& objects, void (Hook::*step)());

    std::unordered_map<std::type_index, std::unique_ptr<IObjectEventFacade>> mFacades;
    std::vector<Object> mStarts, mUpdates, mLateUpdates;
};

template <class Facade>
struct ObjectEventFacadeAttribute {
    ObjectEventFacadeAttribute() {
        ObjectManager::Register([]() -> std::unique_ptr<IObjectEventFacade> { return std::make_unique<Facade>(); });
    }
};

}  // namespace VurHotfixFramework
