#pragma once
#include <deque>
#include <typeindex>

#include "framework/objects/GameModule.h"

namespace VurHotfixFramework {

// An object with a life in a pool. It keeps its old values between two uses. One that its user simply drops is freed.
class IPoolObject : public std::enable_shared_from_this<IPoolObject> {
public:
    virtual ~IPoolObject() = default;
    int64_t Id() const { return mId; }  // a new one with every spawn
    void SetId(int64_t id) { mId = id; }
    bool IsFromPool() const { return mIsFromPool; }
    // Parked in its pool, or on the way there.
    bool IsDispose() const { return mIsDispose; }

    virtual void OnInit() {}     // once, when it was made
    virtual void OnSpawn() {}    // taken out
    virtual void OnUnspawn() {}  // put back
    virtual void OnRelease() {}  // its pool lets it go

private:
    friend class ObjectPoolBase;
    friend class ObjectDisposer;
    int64_t mId = 0;
    bool mIsFromPool = false;
    bool mIsDispose = false;
};

// A pool object that goes back by itself when it is disposed.
class ObjectDisposer : public IPoolObject {
public:
    virtual void Dispose();
};

class ObjectPoolBase {
public:
    using Object = std::shared_ptr<IPoolObject>;

    ObjectPoolBase(const std::type_info& type, Object (*make)()) : mObjectType(type), mMake(make) {}
    const std::type_info& ObjectType() const { return mObjectType; }
    // The object parked longest, or a new one.
    Object Spawn2();
    // None, and an object that lies here already, are ignored.
    void Unspawn(const Object& object);
    void Release();

private:
    const std::type_info& mObjectType;
    Object (*mMake)();
    std::deque<Object> mQueue;
};

template <class T>
class ObjectPool final : public ObjectPoolBase {
public:
    ObjectPool() : ObjectPoolBase(typeid(T), []() -> Object { return std::make_shared<T>(); }) {}
    std::shared_ptr<T> Spawn() { return std::static_pointer_cast<T>(Spawn2()); }
};

// Game::PoolMgr().GetObjectPool<ItemData>().Spawn(). Main thread only.
class ObjectPoolManager final : public GameModuleBase {
public:
    template <class T>
    ObjectPool<T>& GetObjectPool() {
        auto& pool = mObjectPools[typeid(T)];
        if (!pool) pool = std::make_unique<ObjectPool<T>>();
        return static_cast<ObjectPool<T>&>(*pool);
    }
    // Of a class that was asked for before, or none.
    ObjectPoolBase* GetObjectPoolByType(const std::type_info& type) const;
    template <class T>
    bool DestroyObjectPool() {
        return mObjectPools.erase(typeid(T)) > 0;
    }
    void Release();

private:
    std::unordered_map<std::type_index, std::unique_ptr<ObjectPoolBase>> mObjectPools;
};

}  // namespace VurHotfixFramework
