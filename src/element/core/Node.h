#pragma once
#include "element/core/Variable.h"

namespace ElementFramework {

class Element;
class Entity;

// One step of a state. Its update returns which node runs next: 0 means this node again, 1 the next one, more skips
// nodes, less than 0 goes back. A transition's condition holds when the result is more than 0.
//
// A node releases its hooks in OnExit and in OnElementExit: its element may exit at any moment.
class Node : public Object {
public:
    // ---- Called by composites and states. An error names the node that it came from.
    void Start();
    int Update();
    void Exit();
    void End();                                       // calls OnElementExit, and only logs its error
    virtual void OnElementExit() { isAwake = true; }  // runs when the element exits

protected:
    virtual void OnWake() {}  // runs at the first start after its element entered
    virtual void OnStart() {}
    virtual int OnUpdate() { return 1; }
    virtual void OnExit() {}

    Element& Root();  // the outermost element that the node belongs to
    Entity& Host();   // the element's host; throws when it has none

private:
    template <class F>
    auto RunGuarded(F step);
    void Begin();
    bool isAwake = true, mHasStarted = false;
};

// An error with the path of its node: "no such element=>AttachElement<-Sequence<-ElementState<-Element".
class TargetException final : public std::runtime_error {
public:
    TargetException(const Node& node, const std::string& error) : runtime_error(error + "=>" + node.Path()) {}
};

}  // namespace ElementFramework
