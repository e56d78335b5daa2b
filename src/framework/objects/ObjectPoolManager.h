#pragma once
#include <deque>
#include <typeindex>

#include "framework/objects/GameModule.h"

namespace VurHotfixFramework {

// An object that a pool reuses. It keeps its old values between two uses. An object that nobody puts back is freed.
class IPoolObject : public std::enable_shared_from_this<IPoolObject> {
public:
    virtual ~IPoolObject() = default;
    int64_t Id() const { return mId; }  // a new id with every spawn
    void SetId(int64_t id) { mId = id; }
    bool IsFromPool() const { return mIsFromPool; }
    // Returns true while the object lies in its pool, or is being put back.
    bool IsDispose() const { return mIsDispose; }

    virtual void OnInit() {}     // once, when it was made
    virtual void OnSpawn() {}    // when it is taken out
    virtual void OnUnspawn() {}  // when it is put back
    virtual void OnRelease() {}  // when its pool frees it

private:
    friend class ObjectPoolBase;
    friend class ObjectDisposer;
    int64_t mId = 0;
    bool mIsFromPool = false;
    bool mIsDispose = false;
};

// A pool object that returns to its pool when it is disposed.
class ObjectDisposer : public IPoolObject {
public:
    virtual void Dispose();
};

class ObjectPoolBase {
public:
    using Object = std::shared_ptr<IPoolObject>;

    ObjectPoolBase(const std::type_info& type, Object (*make)()) : mObjectType(type), mMake(make) {}
    const std::type_info& ObjectType() const { return mObjectType; }
    // Takes out the object that was put back first, or makes a new one.
    Object Spawn2();
    // Puts an object back. Ignores null, and an object that lies in the pool already.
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

// Keeps one pool for each class: Game::PoolMgr().GetObjectPool<ItemData>().Spawn(). Main thread only.
class ObjectPoolManager final : public GameModuleBase {
public:
    template <class T>
    ObjectPool<T>& GetObjectPool() {
        auto& pool = mObjectPools[typeid(T)];
        if (!pool) pool = std::make_unique<ObjectPool<T>>();
        return static_cast<ObjectPool<T>&>(*pool);
    }
    // Returns the pool of a class; null when GetObjectPool has not made it yet.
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
