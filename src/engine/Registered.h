#pragma once
#include "standard.h"

namespace engine {

// A list that fills itself, so that nothing central names its entries: every living T stands in T::All(), in the order
// in which they were made. Between files that order is not set.
//
//   struct AtLogin : engine::Registered<AtLogin> { explicit AtLogin(int stage); ... };
//   static const AtLogin sMails{18};                            // in the feature's own .cpp
//   for (const AtLogin* question : AtLogin::All()) ...
template <class T>
class Registered {
public:
    Registered(const Registered&) = delete;
    Registered& operator=(const Registered&) = delete;

    static const std::vector<const T*>& All() { return List(); }

protected:
    // Adds the object to the list, and removes it, by address alone: the T is not made yet, or destroyed already.
    __attribute__((no_sanitize("vptr"))) Registered() { List().push_back(static_cast<const T*>(this)); }
    __attribute__((no_sanitize("vptr"))) ~Registered() { std::erase(List(), static_cast<const T*>(this)); }

private:
    // The list is never destroyed: entries may still leave it when the program ends.
    static std::vector<const T*>& List() {
        static auto& list = *new std::vector<const T*>;
        return list;
    }
};

}  // namespace engine
