#pragma once
#include "standard.h"

namespace engine {

// Several handlers called in the order they were added. Handlers may add, remove and clear while they are called:
// a call runs the handlers that were there when it began, except those removed since. A copy has no handlers:
// whoever clones a node listens to the clone anew.
template <class... T>
class Signal {
public:
    using Handler = std::function<void(T...)>;

    Signal() = default;
    Signal(const Signal&) {}
    Signal& operator=(const Signal&) { return *this; }

    int Add(Handler handler) {
        mHandlers.push_back(std::make_shared<Entry>(Entry{++mLast, std::move(handler)}));
        return mLast;
    }
    void Remove(int handler) {
        std::erase_if(mHandlers, [handler](auto& entry) {
            if (entry->number != handler) return false;
            entry->removed = true;
            return true;
        });
    }
    void Clear() {
        for (auto& entry : mHandlers) entry->removed = true;
        mHandlers.clear();
    }
    void Set(Handler handler) {
        Clear();
        if (handler) Add(std::move(handler));
    }
    bool Empty() const { return mHandlers.empty(); }

    void operator()(T... arguments) const {
        if (mHandlers.empty()) return;
        const auto handlers = mHandlers;
        for (const auto& entry : handlers)
            if (!entry->removed) entry->handler(arguments...);
    }

private:
    struct Entry {
        int number;
        Handler handler;
        bool removed = false;
    };
    std::vector<std::shared_ptr<Entry>> mHandlers;
    int mLast = 0;
};

}  // namespace engine
