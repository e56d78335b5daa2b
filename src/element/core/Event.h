#pragma once
#include "standard.h"

namespace ElementFramework {

// Keeps an event's handler registered for as long as the hook lives.
class Hook {
public:
    Hook() = default;
    explicit Hook(std::shared_ptr<void> handler) : mHandler(std::move(handler)) {}
    void Release() { mHandler.reset(); }
    explicit operator bool() const { return mHandler != nullptr; }

private:
    std::shared_ptr<void> mHandler;
};

// Calls its handlers in the order in which they were added. They may be added and removed during a call.
template <class... A>
class Event {
public:
    [[nodiscard]] Hook Add(std::function<void(A...)> handler) {
        const auto kept = std::make_shared<std::function<void(A...)>>(std::move(handler));
        Forget();
        mHandlers.push_back(kept);
        return Hook(kept);
    }
    void operator()(A... arguments) {
        Forget();
        for (const auto& handler : std::vector(mHandlers))
            if (const auto call = handler.lock()) (*call)(arguments...);
    }

    bool Empty() const {
        return std::ranges::all_of(mHandlers, [](const auto& handler) { return handler.expired(); });
    }

private:
    void Forget() {
        std::erase_if(mHandlers, [](const auto& handler) { return handler.expired(); });
    }
    std::vector<std::weak_ptr<std::function<void(A...)>>> mHandlers;
};

}  // namespace ElementFramework
