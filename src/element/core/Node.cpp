#include "element/core/Node.h"

#include "element/core/Element.h"

namespace ElementFramework {

static const auto sType = VurHotfixFramework::Describe<Node, Object>();

static std::string WayUp(const Object& node) {
    std::string way;
    for (const Object* at = &node; at; at = at->parent) way += "<-" + at->Name();
    return way;
}

TargetException::TargetException(const Object& node, const std::string& what)
    : std::runtime_error(what + WayUp(node)) {}

void Node::OnWake() {
    isAwake = false;
    mElement = GetRoot<Element>();
}

Entity& Node::Host() const {
    if (!mElement || !mElement->Parasitifer) throw std::logic_error("the element lives nowhere");
    return *mElement->Parasitifer;
}

}  // namespace ElementFramework
