#pragma once
#include "element/core/Fields.h"
#include "element/core/Object.h"
#include "framework/Registry.h"

namespace ElementFramework {

class Element;

// Holds a value that nodes read and write. It may stand for another variable: all that share one see the same value.
class Variable : public Object {
public:
    // Where its value is. A ring of variables ends somewhere, too.
    Variable& getTarget();
    std::shared_ptr<Variable> Self() { return std::static_pointer_cast<Variable>(shared_from_this()); }
    int GetInstanceID() const { return Share ? Share->InstanceID : InstanceID; }

    std::shared_ptr<Variable> Share;

protected:
    // Where its value is, which has to be of the same kind.
    template <class T>
    T& Target() {
        if (T* target = dynamic_cast<T*>(&getTarget())) return *target;
        throw std::invalid_argument(Name() + " stands for a variable of another kind");
    }
};

// A kind of variable: what it holds, and its own class.
template <class T, class Kind>
class Holds : public Variable {
public:
    T getValue() { return this->template Target<Kind>().mValue; }
    void setValue(T value) { this->template Target<Kind>().mValue = std::move(value); }

    T mValue{};
};

struct Vector2 final : PlainValue {
    float x = 0, y = 0;
    std::string ToString() const;
};
struct Vector3 final : PlainValue {
    float x = 0, y = 0, z = 0;
    std::string ToString() const;
};
struct Color final : PlainValue {
    float r = 0, g = 0, b = 0, a = 0;
    std::string ToString() const;
};

class IntVar final : public Holds<int, IntVar> {};
class BoolVar final : public Holds<bool, BoolVar> {};
class FloatVar final : public Holds<float, FloatVar> {};
class StringVar final : public Holds<std::string, StringVar> {};
class Vector2Var final : public Holds<Vector2, Vector2Var> {};
class Vector3Var final : public Holds<Vector3, Vector3Var> {};
class ColorVar final : public Holds<Color, ColorVar> {};
class objectVar : public Holds<VurHotfixFramework::Value, objectVar> {};  // whatever scripts can say

// Raised by whoever sets it true, until it was read once.
class TriggerVar final : public Variable {
public:
    bool getValue() { return std::exchange(Target<TriggerVar>().mValue, false); }
    void setValue(bool value) { Target<TriggerVar>().mValue |= value; }

    bool mValue = false;
};

// Names a template.
class ElementVar final : public Variable {
public:
    std::shared_ptr<Element> getValue() const;  // a new element each time

    int ElementID = 0;
};

// Names a group of elements.
class GroupVar final : public Variable {
public:
    std::string getValue() { return Target<GroupVar>().GroupName; }

    std::string GroupName;
};

}  // namespace ElementFramework
