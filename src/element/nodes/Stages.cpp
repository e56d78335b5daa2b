// Composites that run their children in fixed steps or late updates, or replace a child's result.
#include "element/core/Composites.h"
#include "element/core/Element.h"

namespace ElementFramework {

class UpdateBase : public Sequence {};

// Runs its children in the host's fixed steps or late updates; its own update only returns their last result.
class StageNode : public UpdateBase {
public:
    void OnElementExit() override {
        UpdateBase::OnElementExit();
        mHook.Release();
    }

protected:
    virtual Event<>& Stage() = 0;
    void OnStart() override {
        UpdateBase::OnStart();
        mHook = Stage().Add([this] { Root().RunGuarded([this] { Result = UpdateBase::OnUpdate(); }); });
    }
    int OnUpdate() override { return Result; }
    void OnExit() override {
        UpdateBase::OnExit();
        mHook.Release();
    }

private:
    Hook mHook;
    int Result = 0;
};
class FixeUpdate final : public StageNode {
    Event<>& Stage() override { return Host().FixedUpdate; }
};
class LateUpdate final : public StageNode {
    Event<>& Stage() override { return Host().LateUpdate; }
};

class Vartable final : public Object {
public:
    std::shared_ptr<IntVar> Form = std::make_shared<IntVar>(), To = std::make_shared<IntVar>();
};

// Runs its first child and returns its result; where FormTo has a pair with this result as Form, returns the pair's To.
class Convert final : public BTBase {
public:
    std::vector<std::shared_ptr<Vartable>> FormTo;

protected:
    int OnUpdate() override {
        if (isPause->getValue()) return 0;
        const int result = childs.empty() ? 0 : Run(0);
        for (const auto& pair : FormTo)
            if (pair->Form->getValue() == result) return pair->To->getValue();
        return result;
    }
};

namespace {
const auto sBase = Describe<UpdateBase, Sequence>();
const auto sFixed = Describe<FixeUpdate, UpdateBase>();
const auto sLate = Describe<LateUpdate, UpdateBase>();
const auto sPair = Describe<Vartable, Object>().Field("Form", &Vartable::Form).Field("To", &Vartable::To);
const auto sConvert = Describe<Convert, BTBase>().Field("FormTo", &Convert::FormTo);
}  // namespace

}  // namespace ElementFramework
