#pragma once
#include "element/core/Variable.h"

namespace ElementFramework {

class Entity;

// One step of an element. Whoever holds it starts it, then updates it until it has finished.
class Node : public Object {
public:
    virtual void OnWake();  // once for each time that its element lives
    virtual void OnStart() {
        if (isAwake) OnWake();
    }
    // 0: not finished. Else how many places to go on, or back; in a parallel and as a condition, more than 0 is done.
    virtual int OnUpdate() { return 1; }
    virtual void OnExit() {}
    virtual void OnElementExit() { isAwake = true; }

protected:
    Element* RootElement() const { return mElement; }  // since it woke
    Entity& Host() const;                              // on which the element lives

private:
    bool isAwake = true;
    Element* mElement = nullptr;
};

// A node has failed: says what, and where that node stands.
class TargetException : public std::runtime_error {
public:
    TargetException(const Object& node, const std::string& what);
};

// Calls a node; what it throws names it from then on.
template <class Call>
auto Named(const Object& node, Call&& call) {
    try {
        return call();
    } catch (const TargetException&) {
        throw;  // a node below has said it
    } catch (const std::exception& error) {
        throw TargetException(node, error.what());
    }
}

}  // namespace ElementFramework
