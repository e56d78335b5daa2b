#pragma once
#include <deque>
#include <typeindex>

#include "standard.h"

namespace VurBaseFramework {

class ObjectPool;

// A short-lived record with an id that is 0 once it was disposed. A record from the pool goes back there.
class Disposer {
public:
    Disposer();
    explicit Disposer(int64_t id) : mInstanceId(id) {}
    Disposer(const Disposer&) = delete;
    Disposer& operator=(const Disposer&) = delete;
    virtual ~Disposer() = default;

    int64_t InstanceId() const { return mInstanceId; }
    void SetInstanceId(int64_t id) { mInstanceId = id; }
    bool IsFromPool() const { return mIsFromPool; }
    // Notes whether the object comes from the pool; one that was disposed before gets a new id.
    void SetIsFromPool(bool isFromPool);
    bool IsDisposed() const { return mInstanceId == 0; }

    // Releases what the object holds. Whoever holds it as Pooled never calls this: the end of the handle does.
    virtual void Dispose();

private:
    int64_t mInstanceId;
    bool mIsFromPool = false;
};

// Disposes an object of the pool when its handle, a Pooled, ends.
struct DisposeAtEnd {
    void operator()(Disposer* object) const { object->Dispose(); }
};
template <class T>
using Pooled = std::unique_ptr<T, DisposeAtEnd>;

// Keeps parked objects by their class; the oldest is taken first.
class ObjectPool {
public:
    template <class T>
    Pooled<T> Fetch() {
        auto& parked = mParked[typeid(T)];
        std::unique_ptr<Disposer> object;
        if (parked.empty()) {
            object = std::make_unique<T>();
        } else {
            object = std::move(parked.front());
            parked.pop_front();
        }
        object->SetIsFromPool(true);
        return Pooled<T>(static_cast<T*>(object.release()));
    }
    void Recycle(std::unique_ptr<Disposer> object);
    size_t Count() const;

private:
    std::unordered_map<std::type_index, std::deque<std::unique_ptr<Disposer>>> mParked;
};

}  // namespace VurBaseFramework
