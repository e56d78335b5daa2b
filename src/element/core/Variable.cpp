#include "element/core/Variable.h"

#include "engine/Format.h"

namespace ElementFramework {

namespace {

const auto sVariable = Describe<Variable, Object>().Field("Share", &Variable::Share);

template <class Kind>
auto Plain() {
    return Describe<Kind, Variable>()
        .Field("mValue", &Kind::mValue)
        .Operation("getValue", &Kind::getValue)
        .Operation("setValue", &Kind::setValue);
}
const auto sInt = Plain<IntVar>();
const auto sBool = Plain<BoolVar>();
const auto sFloat = Plain<FloatVar>();
const auto sString = Plain<StringVar>();
const auto sVector2Var = Plain<Vector2Var>();
const auto sVector3Var = Plain<Vector3Var>();
const auto sColorVar = Plain<ColorVar>();
const auto sTrigger = Plain<TriggerVar>();
const auto sObject = Plain<objectVar>();
const auto sElement = Describe<ElementVar, Variable>().Field("ElementID", &ElementVar::ElementID);
const auto sGroup = Describe<GroupVar, Variable>().Field("GroupName", &GroupVar::GroupName);

template <class Kind>
auto Fields(std::initializer_list<std::pair<const char*, float Kind::*>> fields) {
    auto type = Describe<Kind, Object>();
    for (const auto& [name, field] : fields) type.Field(name, field);
    type.Operation("ToString", &Kind::ToString);
    return type;
}
const auto sVector2 = Fields<Vector2>({{"x", &Vector2::x}, {"y", &Vector2::y}});
const auto sVector3 = Fields<Vector3>({{"x", &Vector3::x}, {"y", &Vector3::y}, {"z", &Vector3::z}});
const auto sColor = Fields<Color>({{"r", &Color::r}, {"g", &Color::g}, {"b", &Color::b}, {"a", &Color::a}});

}  // namespace

std::string Vector2::ToString() const { return engine::Format("x:{0},y:{1}", x, y); }
std::string Vector3::ToString() const { return engine::Format("x:{0},y:{1},z:{2}", x, y, z); }
std::string Color::ToString() const { return engine::Format("r:{0},g:{1},b:{2},a:{3}", r, g, b, a); }

objectVar::~objectVar() {
    static std::vector<Value>* sEnding = nullptr;
    if (sEnding) {
        sEnding->push_back(std::move(mValue));
        return;
    }
    std::vector<Value> ending{std::move(mValue)};
    sEnding = &ending;
    while (!ending.empty()) {
        const Value last = std::move(ending.back());
        ending.pop_back();
    }
    sEnding = nullptr;
}

// Returns the variable at the end of the links. Follows at most kLongest of them: they may form a ring.
Variable& Variable::getTarget() {
    constexpr int kLongest = 100;
    Variable* at = this;
    for (int link = 0; at->Share && link < kLongest; ++link) at = at->Share.get();
    return *at;
}

}  // namespace ElementFramework
