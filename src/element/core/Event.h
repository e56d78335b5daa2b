#pragma once
#include "standard.h"

namespace ElementFramework {

// Keeps somebody informed for as long as it lives.
class Hook {
public:
    Hook() = default;
    explicit Hook(std::shared_ptr<void> handler) : mHandler(std::move(handler)) {}
    void Release() { mHandler.reset(); }
    explicit operator bool() const { return mHandler != nullptr; }

private:
    std::shared_ptr<void> mHandler;
};

// Handlers in the order they came; they may come and go while it is told.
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
