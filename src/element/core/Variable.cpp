#include "element/core/Variable.h"

namespace ElementFramework {

namespace {

const auto sVariable = Describe<Variable, Object>().Field("Share", &Variable::Share);

template <class Kind>
auto Plain() {
    return Describe<Kind, Variable>().Field("mValue", &Kind::mValue);
}
const auto sInt = Plain<IntVar>();
const auto sBool = Plain<BoolVar>();
const auto sFloat = Plain<FloatVar>();
const auto sString = Plain<StringVar>();
const auto sTrigger = Plain<TriggerVar>();
const auto sObject = Plain<objectVar>();
const auto sElement = Describe<ElementVar, Variable>().Field("ElementID", &ElementVar::ElementID);
const auto sGroup = Describe<GroupVar, Variable>().Field("GroupName", &GroupVar::GroupName);

}  // namespace

// A ring of links ends somewhere.
Variable& Variable::getTarget() {
    constexpr int kLongest = 100;
    Variable* at = this;
    for (int link = 0; at->Share && link < kLongest; ++link) at = at->Share.get();
    return *at;
}

}  // namespace ElementFramework
