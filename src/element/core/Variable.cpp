#include "element/core/Variable.h"

#include "element/core/Element.h"
#include "element/core/Fields.h"
#include "engine/Format.h"

namespace ElementFramework {

namespace {

using VurHotfixFramework::Describe;

template <class T>
auto Known() {
    return Describe<T, Variable>().Field("mValue", &T::mValue);
}

const auto sVector2 = Describe<Vector2, PlainValue>().Field("x", &Vector2::x).Field("y", &Vector2::y);
const auto sVector3 =
    Describe<Vector3, PlainValue>().Field("x", &Vector3::x).Field("y", &Vector3::y).Field("z", &Vector3::z);
const auto sColor = Describe<Color, PlainValue>()
                        .Field("r", &Color::r)
                        .Field("g", &Color::g)
                        .Field("b", &Color::b)
                        .Field("a", &Color::a);

const auto sVariable = Describe<Variable, Object>().Field("Share", &Variable::Share);
const auto sInt = Known<IntVar>();
const auto sBool = Known<BoolVar>();
const auto sFloat = Known<FloatVar>();
const auto sString = Known<StringVar>();
const auto sVector2Var = Known<Vector2Var>();
const auto sVector3Var = Known<Vector3Var>();
const auto sColorVar = Known<ColorVar>();
const auto sObject = Known<objectVar>();
const auto sTrigger = Known<TriggerVar>();
const auto sElement = Describe<ElementVar, Variable>().Field("ElementID", &ElementVar::ElementID);
const auto sGroup = Describe<GroupVar, Variable>().Field("GroupName", &GroupVar::GroupName);

}  // namespace

std::string Vector2::ToString() const { return engine::Format("x:{0},y:{1}", x, y); }
std::string Vector3::ToString() const { return engine::Format("x:{0},y:{1},z:{2}", x, y, z); }
std::string Color::ToString() const { return engine::Format("r:{0},g:{1},b:{2},a:{3}", r, g, b, a); }

Variable& Variable::getTarget() {
    constexpr int kMost = 100;
    Variable* at = this;
    for (int step = 0; step < kMost && at->Share; ++step) at = at->Share.get();
    return *at;
}

std::shared_ptr<Element> ElementVar::getValue() const { return Element::Instantiate(ElementID); }

}  // namespace ElementFramework
