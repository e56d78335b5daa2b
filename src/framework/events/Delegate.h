#pragma once
#include "standard.h"

namespace VurHotfixFramework {

// Which operation of which object a handler is; none of an empty one.
struct HandlerId {
    const void* object = nullptr;
    std::array<uint64_t, 2> method{};
    bool operator==(const HandlerId&) const = default;
};

// A handler that can be found again: two are equal when they are the same operation of the same object. An operation
// that needs no arguments may leave them out. A free function or lambda equals only its own copies.
template <class... A>
class Delegate {
public:
    using Call = std::function<void(A...)>;

    Delegate() = default;
    Delegate(std::nullptr_t) {}
    template <class Self, class Owner, class Method>
    requires std::is_base_of_v<Owner, Self> Delegate(Self* object, Method Owner::*method) {
        static_assert(sizeof method <= sizeof mId.method);
        mId.object = object;
        std::memcpy(&mId.method, &method, sizeof method);
        mCall = [object, method](A... arguments) {
            if constexpr (std::is_invocable_v<Method Owner::*, Self*, A...>)
                std::invoke(method, object, std::forward<A>(arguments)...);
            else
                std::invoke(method, object);
        };
    }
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
    // The same handler behind another signature.
    template <class Other>
    Other Adapt(typename Other::Call call) const {
        Other adapted;
        adapted.mCall = std::move(call);
        adapted.mId = mId;
        return adapted;
    }
    const HandlerId& Id() const { return mId; }
    bool operator==(const Delegate& other) const { return mId == other.mId; }

private:
    template <class...>
    friend class Delegate;

    Call mCall;
    HandlerId mId;
};

}  // namespace VurHotfixFramework
