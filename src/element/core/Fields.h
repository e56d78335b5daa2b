#pragma once
#include "framework/Registry.h"

namespace ElementFramework {

class Element;
class ElementState;
class ElementVar;
class GroupVar;
class Node;
class Policy;
class Transition;
class Variable;
class Vartable;

template <class T>
using List = std::vector<std::shared_ptr<T>>;

// The few values that have several numbers.
struct PlainValue {
    virtual ~PlainValue() = default;
};

}  // namespace ElementFramework

// The lists that an element file may fill.
namespace VurHotfixFramework {

template <>
ElementFramework::List<ElementFramework::ElementState> FromValue(const Value& value);
template <>
ElementFramework::List<ElementFramework::ElementVar> FromValue(const Value& value);
template <>
ElementFramework::List<ElementFramework::GroupVar> FromValue(const Value& value);
template <>
ElementFramework::List<ElementFramework::Node> FromValue(const Value& value);
template <>
ElementFramework::List<ElementFramework::Policy> FromValue(const Value& value);
template <>
ElementFramework::List<ElementFramework::Transition> FromValue(const Value& value);
template <>
ElementFramework::List<ElementFramework::Variable> FromValue(const Value& value);
template <>
ElementFramework::List<ElementFramework::Vartable> FromValue(const Value& value);

}  // namespace VurHotfixFramework
