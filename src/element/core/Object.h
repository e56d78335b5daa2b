#pragma once
#include "framework/registry/Registry.h"

// Play that arrives as data: state machines of node trees, which stand in files and run on the game's objects.
//
//   Entity      hosts elements; somebody updates it every frame
//   Element     a state machine with variables, and policies that say who may stay beside it
//   Node        one step of a state; composites run several
//
// nodes/ holds the steps, lua/ those that are written as scripts, bridge/ what connects them with the game.
namespace ElementFramework {

using VurHotfixFramework::Describe;
using VurHotfixFramework::FromValue;
using VurHotfixFramework::Instance;
using VurHotfixFramework::ToValue;
using VurHotfixFramework::Value;

// Whatever stands in an element's file. It knows its owner: a node its composite, a state its element.
class Object : public std::enable_shared_from_this<Object> {
public:
    virtual ~Object() = default;

    int InstanceID = 0;  // in its file: what a transition leads to, which variable a node means
    std::string name;
    Object* parent = nullptr;

    // The outermost owner of this class; none when the outermost is no such thing.
    template <class T>
    T* GetRoot() {
        Object* at = this;
        while (at->parent) at = at->parent;
        return dynamic_cast<T*>(at);
    }
    // The nearest one, itself included.
    template <class T>
    T* GetRootForType() {
        for (Object* at = this; at; at = at->parent)
            if (T* found = dynamic_cast<T*>(at)) return found;
        return nullptr;
    }
    // "WaitForSecond<-Sequence<-ElementState<-Element", by the names that their file gives them.
    std::string Path() const;
};

}  // namespace ElementFramework
