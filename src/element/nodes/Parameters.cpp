// Nodes that pass variables from element to element.
#include "element/core/ElementState.h"

namespace ElementFramework {

namespace {

using Variables = std::vector<std::shared_ptr<Variable>>;

std::shared_ptr<Variable> Target(const std::shared_ptr<Variable>& variable) {
    return std::static_pointer_cast<Variable>(variable->getTarget().shared_from_this());
}
Variables Targets(const Variables& variables) {
    Variables targets;
    for (const auto& variable : variables) targets.push_back(Target(variable));
    return targets;
}

}  // namespace

// The base of nodes that pass variables to another element: one that they attach, or their state's inner element.
class PassOn : public Node {
public:
    Variables Paraments;

protected:
    void Pass(int elementId, const Variables& variables) {
        if (elementId)
            Host().AttachElement(elementId, variables);
        else if (auto* state = GetRootForType<ElementState>())
            state->mElement->Parameter = Targets(variables);
    }
};

class AttachElement final : public PassOn {
public:
    std::shared_ptr<IntVar> ELementPoint = std::make_shared<IntVar>();

protected:
    int OnUpdate() override {
        Pass(ELementPoint->getValue(), Paraments);
        return 1;
    }
};

class WriterParamenter final : public PassOn {
public:
    std::shared_ptr<ElementVar> ELementPoint = std::make_shared<ElementVar>();

protected:
    int OnUpdate() override {
        Pass(ELementPoint->ElementID, Paraments);
        return 1;
    }
};

// Links the element's variables to the parameters that were passed to the element.
class ReadParamenter final : public Node {
public:
    Variables Paraments;

protected:
    int OnUpdate() override {
        const auto& given = GetRootForType<Element>()->Parameter;
        for (size_t index = 0; index < Paraments.size(); ++index) {
            if (!Paraments[index]->Share) continue;
            if (index >= given.size()) throw std::runtime_error("too few parameters were given");
            const auto own = Target(Paraments[index]), passed = Target(given[index]);
            if (own != passed) own->Share = passed;
        }
        return 1;
    }
};

class WaitParamenter final : public Node {
protected:
    int OnUpdate() override { return !GetRootForType<Element>()->Parameter.empty(); }
};

class ClearParamenter final : public Node {
protected:
    int OnUpdate() override {
        GetRootForType<Element>()->Parameter.clear();
        return 1;
    }
};

namespace {
const auto sPassOn = Describe<PassOn, Node>().Field("Paraments", &PassOn::Paraments);
const auto sAttach = Describe<AttachElement, PassOn>().Field("ELementPoint", &AttachElement::ELementPoint);
const auto sWrite = Describe<WriterParamenter, PassOn>().Field("ELementPoint", &WriterParamenter::ELementPoint);
const auto sRead = Describe<ReadParamenter, Node>().Field("Paraments", &ReadParamenter::Paraments);
const auto sWait = Describe<WaitParamenter, Node>();
const auto sClear = Describe<ClearParamenter, Node>();
}  // namespace

}  // namespace ElementFramework
