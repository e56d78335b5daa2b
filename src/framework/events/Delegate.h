#pragma once
#include "standard.h"

namespace VurHotfixFramework {

// Identifies a handler by its object and operation. An empty handler has neither.
struct HandlerId {
    HandlerId() = default;
    template <class Method>
    HandlerId(const void* owner, Method operation) : object(owner) {
        static_assert(sizeof operation <= sizeof method);
        std::memcpy(&method, &operation, sizeof operation);
    }
    bool operator==(const HandlerId&) const = default;

    const void* object = nullptr;
    std::array<uint64_t, 2> method{};
};

// Calls an object's operation, which may leave out the arguments.
template <class Self, class Method, class... A>
void CallOperation(Self* object, Method method, A&&... arguments) {
    if constexpr (std::is_invocable_v<Method, Self*, A...>)
        std::invoke(method, object, std::forward<A>(arguments)...);
    else
        std::invoke(method, object);
}

// A handler that can be found again: two are equal when they are the same operation of the same object. An operation
// that needs no arguments may leave them out. A free function or lambda equals only its own copies.
template <class... A>
class Delegate {
public:
    using Call = std::function<void(A...)>;

    Delegate() = default;
    Delegate(std::nullptr_t) {}
    template <class Self, class Owner, class Method>
    requires std::is_base_of_v<Owner, Self> Delegate(Self* object, Method Owner::*method)
        : Delegate({object, method},
                   [object, method](A... arguments) { CallOperation(object, method, std::forward<A>(arguments)...); }) {
    }
    Delegate(const HandlerId& id, Call call) : mCall(std::move(call)), mId(id) {}
    template <class Function>
    requires((std::is_invocable_v<Function&, A...> ||
              std::is_invocable_v<Function&>)&&!std::is_same_v<Function, Delegate>) Delegate(Function function) {
        if constexpr (std::is_invocable_v<Function&, A...>)
            mCall = std::move(function);
        else
            mCall = [function = std::move(function)](A...) mutable { function(); };
        static uint64_t last = 0;
        mId.method[0] = ++last;
    }

    explicit operator bool() const { return static_cast<bool>(mCall); }
    void operator()(A... arguments) const { mCall(std::forward<A>(arguments)...); }
    const HandlerId& Id() const { return mId; }
    bool operator==(const Delegate& other) const { return mId == other.mId; }

private:
    Call mCall;
    HandlerId mId;
};

}  // namespace VurHotfixFramework
