#pragma once
#include "framework/registry/Registry.h"

// Runs gameplay that is written in data files, not in C++. A file holds elements; each is a state machine:
//
//   Entity      an object of the game that runs elements; its owner calls its OnUpdate every frame
//   Element     a state machine with variables, and policies that say which other elements its entity may run
//   Node        one step of a state; a composite is a node that runs other nodes
//
// The folder nodes/ holds the kinds of nodes, lua/ runs scripts as nodes, bridge/ connects elements with the game.
namespace ElementFramework {

using VurHotfixFramework::Describe;
using VurHotfixFramework::FromValue;
using VurHotfixFramework::Instance;
using VurHotfixFramework::ToValue;
using VurHotfixFramework::Value;

// The base of everything in an element's file. Its parent is its owner: a node's composite, a state's element.
class Object : public std::enable_shared_from_this<Object> {
public:
    virtual ~Object() = default;

    int InstanceID = 0;  // its number in the file: transitions and variables name it
    std::string name;
    Object* parent = nullptr;

    // Returns the outermost owner, or null when it is no T.
    template <class T>
    T* GetRoot() {
        Object* at = this;
        while (at->parent) at = at->parent;
        return dynamic_cast<T*>(at);
    }
    // Returns the nearest T among the object and its owners, or null.
    template <class T>
    T* GetRootForType() {
        for (Object* at = this; at; at = at->parent)
            if (T* found = dynamic_cast<T*>(at)) return found;
        return nullptr;
    }
    // Returns "WaitForSecond<-Sequence<-ElementState<-Element", by names from the file, else by classes.
    std::string Path() const;
};

}  // namespace ElementFramework
