#pragma once
#include "standard.h"

namespace engine {

// The base of objects that can be destroyed while pointers to them (Ref) still exist. Main thread only.
class Object {
public:
    Object() = default;
    Object(const Object&) {}
    Object& operator=(const Object&) { return *this; }
    virtual ~Object() { Vanish(); }

protected:
    // Makes every Ref to this object read as none, though its memory may live to the end of the frame.
    void Vanish() {
        if (mLife) mLife->object = nullptr;
        mLife = nullptr;
        mGone = true;
    }
    bool Gone() const { return mGone; }

private:
    template <class T>
    friend class Ref;
    struct Life {
        Object* object;
    };
    const std::shared_ptr<Life>& GetLife() {
        if (!mLife && !mGone) mLife = std::make_shared<Life>(Life{this});
        return mLife;
    }

    std::shared_ptr<Life> mLife;
    bool mGone = false;
};

// Fields that belong to one object alone: a copy of the object starts with new ones.
template <class T>
class NotCopied : public T {
public:
    NotCopied() = default;
    NotCopied(const NotCopied&) : T() {}
    NotCopied& operator=(const NotCopied&) { return *this; }
    using T::operator=;
};

template <class From, class To>
concept PointsTo = std::is_convertible_v<From*, To*>;

// Points to an object without owning it; reads as none once the object was destroyed.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : mObject(object) {
        if (object) mLife = object->GetLife();
    }
    template <PointsTo<T> U>
    Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.get())) {}

    T* get() const { return mLife && mLife->object ? mObject : nullptr; }
    operator T*() const { return get(); }
    T* operator->() const { return get(); }
    T& operator*() const { return *get(); }

private:
    T* mObject = nullptr;
    std::shared_ptr<Object::Life> mLife;
};

}  // namespace engine
