#include "element/core/Fields.h"

#include "element/core/ElementState.h"
#include "element/core/Policies.h"
#include "element/nodes/Stages.h"

namespace VurHotfixFramework {

using namespace ElementFramework;

template <class T>
static List<T> ListOf(const Value& value) {
    List<T> list;
    for (const Value& item : FromValue<std::vector<Value>>(value)) {
        list.push_back(FromValue<std::shared_ptr<T>>(item));
        if (!list.back()) throw std::invalid_argument("a place of the list is empty");
    }
    return list;
}

template <>
List<ElementState> FromValue(const Value& value) {
    return ListOf<ElementState>(value);
}
template <>
List<ElementVar> FromValue(const Value& value) {
    return ListOf<ElementVar>(value);
}
template <>
List<GroupVar> FromValue(const Value& value) {
    return ListOf<GroupVar>(value);
}
template <>
List<Node> FromValue(const Value& value) {
    return ListOf<Node>(value);
}
template <>
List<Policy> FromValue(const Value& value) {
    return ListOf<Policy>(value);
}
template <>
List<Transition> FromValue(const Value& value) {
    return ListOf<Transition>(value);
}
template <>
List<Variable> FromValue(const Value& value) {
    return ListOf<Variable>(value);
}
template <>
List<Vartable> FromValue(const Value& value) {
    return ListOf<Vartable>(value);
}

}  // namespace VurHotfixFramework
