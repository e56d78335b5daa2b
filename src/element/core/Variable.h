#pragma once
#include "element/core/Kept.h"
#include "element/core/Object.h"

namespace ElementFramework {

// A value that nodes exchange. A variable holds a value of its own, or stands for another variable: of its element, or
// of the element that passed it on.
class Variable : public Object {
public:
    std::shared_ptr<Variable> Share;

    // Returns the variable at the end of its links, or itself when it has no link.
    Variable& getTarget();

protected:
    template <class Kind>
    Kind& TargetAs() {
        if (auto* target = dynamic_cast<Kind*>(&getTarget())) return *target;
        throw std::runtime_error("the variable \"" + name + "\" stands for one of another kind");
    }
};

template <class T>
class TypedVar : public Variable {
public:
    using Type = T;
    T mValue{};
    T getValue() { return TargetAs<TypedVar>().mValue; }
    void setValue(T value) {
        auto& target = TargetAs<TypedVar>();
        if constexpr (std::is_constructible_v<Value, T> && !std::is_arithmetic_v<T>) target.mKept = Kept(Value(value));
        target.mValue = std::move(value);
    }

private:
    Kept mKept;  // counts the memory of texts and lists
};

// The vectors and colours that variables can hold. Element files write them as {"type": "Vector2", "value": {...}}.
class Vector2 final : public Object {
public:
    float x = 0, y = 0;
    std::string ToString() const;
};
class Vector3 final : public Object {
public:
    float x = 0, y = 0, z = 0;
    std::string ToString() const;
};
class Color final : public Object {
public:
    float r = 0, g = 0, b = 0, a = 0;
    std::string ToString() const;
};

class IntVar final : public TypedVar<int32_t> {};
class BoolVar final : public TypedVar<bool> {};
class FloatVar final : public TypedVar<float> {};
class StringVar final : public TypedVar<std::string> {};
class Vector2Var final : public TypedVar<Vector2> {};
class Vector3Var final : public TypedVar<Vector3> {};
class ColorVar final : public TypedVar<Color> {};

// Holds any value, also another objectVar. A chain of them, however long, is destroyed link by link, not recursively.
class objectVar : public TypedVar<Value> {
public:
    ~objectVar() override;
};

// A flag that stays set until somebody reads it.
class TriggerVar final : public Variable {
public:
    bool mValue = false;
    bool getValue() { return std::exchange(TargetAs<TriggerVar>().mValue, false); }
    void setValue(bool value) { TargetAs<TriggerVar>().mValue |= value; }
};

// Names an element by the id in its file.
class ElementVar final : public Variable {
public:
    int ElementID = 0;
};
class GroupVar final : public Variable {
public:
    std::string GroupName;
};

}  // namespace ElementFramework
