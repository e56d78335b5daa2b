#pragma once
#include "framework/registry/TypeName.h"

namespace VurHotfixFramework {

// Points to an object of a described class, for scripts and files.
struct Instance {
    void* object = nullptr;
    const std::type_info* type = nullptr;
    std::shared_ptr<void> owner;  // set when the object is shared
};

// A value that scripts and files can hold.
struct Values;
using Value = std::variant<std::monostate, bool, int64_t, double, std::string, Instance, std::shared_ptr<const Values>>;
struct Values : std::vector<Value> {};

template <class T>
inline constexpr bool IsList = false;
template <class T>
inline constexpr bool IsList<std::vector<T>> = true;

template <class T>
Value ToValue(const T& value) {
    if constexpr (std::is_same_v<T, bool>)
        return value;
    else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>)
        return static_cast<int64_t>(value);
    else if constexpr (std::is_floating_point_v<T>)
        return static_cast<double>(value);
    else if constexpr (std::is_convertible_v<T, std::string>)
        return std::string(value);
    else if constexpr (requires { value.use_count(); })
        return value ? Value(Instance{value.get(), &typeid(*value), value}) : Value();
    else if constexpr (std::is_pointer_v<T>)
        return value ? Value(Instance{value, &typeid(*value), nullptr}) : Value();
    else if constexpr (std::is_copy_constructible_v<T>) {
        const auto copy = std::make_shared<T>(value);  // lists, callbacks: held as a copy in an Instance
        return Instance{copy.get(), &typeid(T), copy};
    } else
        static_assert(!sizeof(T), "scripts cannot hold this type");
}

// Converts a value to T; a whole number also to a type with decimals. Throws std::invalid_argument for other types.
template <class T>
T FromValue(const Value& value);

// Describes a class, so that scripts and files reach it by name. No other class can be reached.
struct TypeDescriptor {
    struct Field {
        std::string name;
        std::function<Value(void* object)> get;
        std::function<void(void* object, const Value& value)> set;
        std::vector<std::string> marks;  // remarks about the field, such as "NonSerialize"
    };
    struct Operation {
        std::string name;
        size_t arguments;
        std::function<Value(void* object, std::span<const Value> arguments)> call;
    };

    std::string name;  // in full: "VurHotfixRunTime.MailWnd"
    const std::type_info* type = nullptr;
    const std::type_info* base = nullptr;
    void* (*toBase)(void* object) = nullptr;
    void* (*make)() = nullptr;      // makes an object; null for classes that only serve as a base
    void* (*instance)() = nullptr;  // returns the only object, for controllers and tables
    std::vector<Field> fields;      // in the order of Describe, without those of the base
    std::vector<Operation> operations;

    const Field* FindField(std::string_view field) const;
    const Operation* FindOperation(std::string_view operation, size_t arguments) const;
};

class Registry {
public:
    // Finds a class by its full name, or by its short name when only one class has it. Null for a class not described.
    static const TypeDescriptor* Find(std::string_view name);
    static const TypeDescriptor* Find(const std::type_info& type);
    // Returns whether a class is the base or derived from it, as far as the bases are described.
    static bool IsA(const TypeDescriptor& type, const std::type_info& base);
    static std::vector<const TypeDescriptor*> AllOf(const std::type_info& base);
    // Converts an object to one of its bases; null when its class has no such base.
    static void* As(void* object, const std::type_info* type, const std::type_info& base);
    // Converts like As, for a base that the caller only has declared: takes the type of a pointer to the base.
    static void* AsPointed(void* object, const std::type_info* type, const std::type_info& pointer);
    // Sets a field of the object's class or of a base. Returns false when no field has this name.
    static bool Set(const Instance& instance, std::string_view field, const Value& value);

    // auto window = Registry::Make<WindowBase>("MailWnd"); null when there is no such window.
    template <class Base>
    static std::unique_ptr<Base> Make(std::string_view name) {
        const TypeDescriptor* type = Find(name);
        if (!type || !type->make || !IsA(*type, typeid(Base))) return nullptr;
        return std::unique_ptr<Base>(static_cast<Base*>(As(type->make(), type->type, typeid(Base))));
    }

    static TypeDescriptor& Add(TypeDescriptor type);
};

// Describes a class, beside its code:
//
//   static const auto sType = Describe<MailWnd, WindowBase>().Field("Page", &MailWnd::Page).Operation("Open", ...);
template <class T, class Base = void>
class Describe {
public:
    explicit Describe(std::string name = FullName(typeid(T))) : mType(Registry::Add(Plain(std::move(name)))) {
        if constexpr (requires { &T::InitData; }) AddInitData(&T::InitData);
    }

    Describe& InstanceFrom(void* (*instance)()) {
        mType.instance = instance;
        return *this;
    }
    template <class Owner, class F>
    Describe& Field(std::string name, F Owner::*field, std::vector<std::string> marks = {}) {
        mType.fields.push_back(
            {std::move(name), [field](void* object) { return ToValue(static_cast<T*>(object)->*field); },
             [field](void* object, const Value& value) { static_cast<T*>(object)->*field = FromValue<F>(value); },
             std::move(marks)});
        return *this;
    }
    template <class Owner, class R, class... A>
    Describe& Operation(std::string name, R (Owner::*operation)(A...)) {
        return Add<R, A...>(std::move(name), operation);
    }
    template <class Owner, class R, class... A>
    Describe& Operation(std::string name, R (Owner::*operation)(A...) const) {
        return Add<R, A...>(std::move(name), operation);
    }

private:
    // Describes a window's InitData, so that callers who know the window only by its name can pass its values.
    template <class Owner, class... A>
    void AddInitData(void (Owner::*initData)(A...)) {
        if constexpr ((std::is_copy_constructible_v<std::remove_cvref_t<A>> && ...)) Operation("InitData", initData);
    }
    static TypeDescriptor Plain(std::string name) {
        TypeDescriptor type;
        type.name = std::move(name);
        type.type = &typeid(T);
        if constexpr (std::is_default_constructible_v<T>) type.make = []() -> void* { return new T(); };
        if constexpr (!std::is_void_v<Base>) {
            type.base = &typeid(Base);
            type.toBase = [](void* object) -> void* { return static_cast<Base*>(static_cast<T*>(object)); };
        }
        return type;
    }
    template <class R, class... A, class Method>
    Describe& Add(std::string name, Method operation) {
        mType.operations.push_back({std::move(name), sizeof...(A), [operation](void* object, auto arguments) {
                                        return Call<R, A...>(static_cast<T*>(object), operation, arguments,
                                                             std::index_sequence_for<A...>());
                                    }});
        return *this;
    }
    template <class R, class... A, class Method, size_t... I>
    static Value Call(T* object, Method operation, std::span<const Value> arguments, std::index_sequence<I...>) {
        if (arguments.size() != sizeof...(A)) throw std::invalid_argument("another number of arguments is needed");
        if constexpr (std::is_void_v<R>) {
            (object->*operation)(FromValue<std::remove_cvref_t<A>>(arguments[I])...);
            return {};
        } else {
            return ToValue((object->*operation)(FromValue<std::remove_cvref_t<A>>(arguments[I])...));
        }
    }
    TypeDescriptor& mType;
};

// Converts a value to T. Must compile alike in every file, whether a class is only declared there or fully known.
template <class T>
T FromValue(const Value& value) {
    if constexpr (std::is_same_v<T, Value>) {
        return value;
    } else if constexpr (std::is_same_v<T, bool>) {
        if (const auto* flag = std::get_if<bool>(&value)) return *flag;
    } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
        if (const auto* number = std::get_if<int64_t>(&value)) return static_cast<T>(*number);
    } else if constexpr (std::is_floating_point_v<T>) {
        if (const auto* number = std::get_if<double>(&value)) return static_cast<T>(*number);
        if (const auto* number = std::get_if<int64_t>(&value)) return static_cast<T>(*number);
    } else if constexpr (std::is_same_v<T, std::string>) {
        if (const auto* text = std::get_if<std::string>(&value)) return *text;
    } else if constexpr (!std::is_pointer_v<T> && !requires(const T& shared) { shared.use_count(); }) {
        if constexpr (IsList<T>)
            if (const auto* list = std::get_if<std::shared_ptr<const Values>>(&value)) {
                T taken;
                for (const Value& entry : **list) taken.push_back(FromValue<typename T::value_type>(entry));
                return taken;
            }
        const auto* instance = std::get_if<Instance>(&value);
        if (instance && *instance->type == typeid(T)) return *static_cast<const T*>(instance->object);
    } else {
        using Object = typename std::pointer_traits<T>::element_type;
        if (std::holds_alternative<std::monostate>(value)) return nullptr;
        const auto* instance = std::get_if<Instance>(&value);
        auto* object = instance ? static_cast<Object*>(Registry::AsPointed(instance->object, instance->type,
                                                                           typeid(std::remove_const_t<Object>*)))
                                : nullptr;
        if constexpr (std::is_pointer_v<T>) {
            if (object) return object;
        } else if (object && instance->owner) {
            return T(instance->owner, object);
        }
    }
    throw std::invalid_argument("the value is of another type");
}

}  // namespace VurHotfixFramework
