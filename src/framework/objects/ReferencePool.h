#pragma once
#include "standard.h"

#include <deque>
#include <typeindex>

namespace VurHotfixFramework {

// An object that is reused instead of made anew. It keeps its old values: whoever fetches one sets every field.
class ReferenceDisposer {
public:
    virtual ~ReferenceDisposer() = default;
    // Releases what the object holds, before it goes back to the pool.
    virtual void Dispose() {}
};

struct Recycler {
    void operator()(ReferenceDisposer* reference) const;
};

// Owns a fetched object and gives it back to the pool at its end.
template <class T>
using Pooled = std::unique_ptr<T, Recycler>;

// Keeps unused objects by class. Safe from any thread; the lock is never held while other code runs.
class ReferencePool {
public:
    template <class T>
    static Pooled<T> Fetch() {
        auto parked = Take(typeid(T));
        return Pooled<T>(parked ? static_cast<T*>(parked.release()) : new T());
    }
    static void Recycle(std::unique_ptr<ReferenceDisposer> reference);

    template <class T>
    static int Count() {
        return Count(typeid(T));
    }
    template <class T>
    static void Clear() {
        Clear(typeid(T));
    }
    // Returns the number of classes that ever had an object here.
    static int Count();
    static int Count(const std::type_info& type);
    static void Clear(const std::type_info& type);
    static void ClearAll();

private:
    static std::unique_ptr<ReferenceDisposer> Take(const std::type_info& type);
};

}  // namespace VurHotfixFramework
