#pragma once
#include "standard.h"

namespace VurHotfixFramework {

// A handler that can be found again: two are equal when they are the same operation of the same object. An operation
// that needs no arguments may leave them out. A free function or lambda equals only its own copies.
template <class... A>
class Delegate {
public:
    using Call = std::function<void(A...)>;

    Delegate() = default;
    Delegate(std::nullptr_t) {}
    template <class Self, class Owner, class Method>
    requires std::is_base_of_v<Owner, Self> Delegate(Self* object, Method Owner::*method) : mObject(object) {
        static_assert(sizeof method <= sizeof mMethod);
        std::memcpy(&mMethod, &method, sizeof method);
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
        mMethod[0] = ++last;
    }

    explicit operator bool() const { return static_cast<bool>(mCall); }
    void operator()(A... arguments) const { mCall(std::forward<A>(arguments)...); }
    // The same handler behind another signature.
    template <class Other>
    Other Adapt(typename Other::Call call) const {
        Other adapted;
        adapted.mCall = std::move(call);
        adapted.mObject = mObject;
        adapted.mMethod = mMethod;
        return adapted;
    }
    bool operator==(const Delegate& other) const { return mObject == other.mObject && mMethod == other.mMethod; }

private:
    template <class...>
    friend class Delegate;

    Call mCall;
    const void* mObject = nullptr;
    std::array<uint64_t, 2> mMethod{};
};

}  // namespace VurHotfixFramework
