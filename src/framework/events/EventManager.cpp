#include "framework/events/EventManager.h"

#include "engine/Log.h"
#include "startup/log/Logger.h"

namespace VurHotfixFramework {

void EventManager::Enqueue(Pooled<GameEventArgs> args) {
    const std::lock_guard guard(mLock);
    mEvents.push_back(std::move(args));
}

bool EventManager::IsQueued(int id) {
    const std::lock_guard guard(mLock);
    return std::ranges::any_of(mEvents, [id](const auto& args) { return args->EventId() == id; });
}

// Delivers all queued events, then those that handlers and other threads fire during this delivery.
void EventManager::Update(float) {
    for (;;) {
        std::vector<Pooled<GameEventArgs>> events;
        {
            const std::lock_guard guard(mLock);
            events.swap(mEvents);
        }
        if (events.empty()) return;
        for (auto& args : events) {
            Deliver(args->EventId(), args->Event());
            args.reset();
        }
    }
}

// Calls all handlers of an event. When a handler fails, the next ones are still called, and the sender goes on.
void EventManager::Deliver(int id, const void* event) {
    const auto found = mHandlers.find(id);
    if (found == mHandlers.end()) return;
    const auto handlers = found->second;
    for (const Handler& handler : *handlers) engine::RunGuarded("event handler", [&] { handler(event); });
}

EventManager::Handlers& EventManager::ListToChange(std::shared_ptr<Handlers>& handlers) {
    if (!handlers) handlers = std::make_shared<Handlers>();
    if (handlers.use_count() > 1) handlers = std::make_shared<Handlers>(*handlers);
    return *handlers;
}

void EventManager::Subscribe(int event, Handler handler) {
    if (!handler) return Logger::LogError("Event handler is invalid.");
    ListToChange(mHandlers[event]).push_back(std::move(handler));
}

void EventManager::Unsubscribe(int event, const HandlerId& handler) {
    if (handler == HandlerId()) return Logger::LogError("Event handler is invalid.");
    const auto found = mHandlers.find(event);
    if (found == mHandlers.end()) return;
    const auto last = std::find_if(found->second->rbegin(), found->second->rend(),
                                   [&](const Handler& one) { return one.Id() == handler; });
    if (last == found->second->rend()) return;
    const auto place = found->second->rend() - last - 1;
    Handlers& handlers = ListToChange(found->second);
    handlers.erase(handlers.begin() + place);
}

bool EventManager::Check(int event, const HandlerId& handler) const {
    if (handler == HandlerId()) Logger::LogError("Event handler is invalid.");
    const auto found = mHandlers.find(event);
    return found != mHandlers.end() && std::ranges::find(*found->second, handler, &Handler::Id) != found->second->end();
}

void EventManager::Shutdown() {
    std::vector<Pooled<GameEventArgs>> dropped;
    const std::lock_guard guard(mLock);
    dropped.swap(mEvents);
    mHandlers.clear();
}

}  // namespace VurHotfixFramework
