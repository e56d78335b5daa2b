#include "element/core/Node.h"

#include "element/core/Budget.h"
#include "element/core/Element.h"

namespace ElementFramework {

static const auto sType = Describe<Node, Object>();

template <class F>
auto Node::RunGuarded(F step) {
    try {
        return step();
    } catch (const TargetException&) {
        throw;  // the error names a node below this one already
    } catch (const std::exception& error) {
        throw TargetException(*this, error.what());
    }
}

void Node::Begin() {
    if (std::exchange(isAwake, false)) OnWake();
    OnStart();
    mHasStarted = true;
}

void Node::Start() {
    RunGuarded([this] { Begin(); });
}
int Node::Update() {
    return RunGuarded([this] {
        Budget::Spend(1);
        if (!mHasStarted) Begin();  // the node has not started yet, because of an error elsewhere
        return OnUpdate();
    });
}
void Node::Exit() {
    RunGuarded([this] { OnExit(); });
}

void Node::End() {
    Root().RunGuarded([this] { RunGuarded([this] { OnElementExit(); }); });
}

Element& Node::Root() {
    if (auto* root = GetRoot<Element>()) return *root;
    throw std::runtime_error("the node belongs to no element");
}

Entity& Node::Host() {
    if (Entity* host = Root().Parasitifer) return *host;
    throw std::runtime_error("the element has no host");
}

}  // namespace ElementFramework
