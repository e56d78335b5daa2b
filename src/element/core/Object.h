#pragma once
#include "standard.h"

namespace ElementFramework {

// What elements are made of. Each knows what holds it: a node its state, a state its element.
class Object : public std::enable_shared_from_this<Object> {
public:
    Object();
    virtual ~Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    std::string Name() const;  // the class's own, unless the file gives another
    Object* GetRoot();
    template <class T>
    T* GetRoot() {
        return dynamic_cast<T*>(GetRoot());
    }
    // The nearest one of this class, beginning here.
    template <class T>
    T* GetRootForType() {
        for (Object* at = this; at; at = at->parent)
            if (T* found = dynamic_cast<T*>(at)) return found;
        return nullptr;
    }

    int InstanceID;      // a new one for each, until the file says otherwise
    int OriginalID = 0;  // of an element: its template's
    std::string name;
    Object* parent = nullptr;
};

}  // namespace ElementFramework
