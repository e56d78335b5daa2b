#pragma once
#include "element/core/Variable.h"

namespace ElementFramework {

class Element;
class Entity;

// One step. What it answers moves its composite: 0 stays with it, 1 goes on to the next, more skips some, less goes
// back. A transition takes more than 0 for yes.
//
// What a node hooks itself to ends with OnExit and with OnElementExit: its element may leave at any moment.
class Node : public Object {
public:
    // ---- By composites and states. An error names the node that it came from.
    void Start();
    int Update();
    void Exit();
    void End();                                       // the element leaves: whoever fails then hinders no other node
    virtual void OnElementExit() { isAwake = true; }  // that moment itself

protected:
    virtual void OnWake() {}  // at the first start since its element came
    virtual void OnStart() {}
    virtual int OnUpdate() { return 1; }
    virtual void OnExit() {}

    Element& Root();  // the outermost element
    Entity& Host();   // throws where there is none

private:
    template <class F>
    auto Guarded(F step);
    void Begin();
    bool isAwake = true, mHasStarted = false;
};

// What failed, and where it stands: "no such element=>AttachElement<-Sequence<-ElementState<-Element".
class TargetException final : public std::runtime_error {
public:
    TargetException(const Node& node, const std::string& error) : runtime_error(error + "=>" + node.Path()) {}
};

}  // namespace ElementFramework
