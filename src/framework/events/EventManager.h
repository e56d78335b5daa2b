#pragma once
#include "framework/events/Delegate.h"
#include "framework/objects/GameModule.h"
#include "framework/objects/ReferencePool.h"
#include "framework/registry/TypeName.h"

namespace VurHotfixFramework {

// Carries one fired event to its delivery.
class GameEventArgs : public ReferenceDisposer {
public:
    virtual int EventId() const = 0;
    virtual const void* Event() const = 0;
};

// Delivers events to their handlers. An event is a small struct of its own:
//
//   namespace MailEvents { struct Read { int64_t id; }; }
//   Game::EventMgr().Fire(MailEvents::Read{id});
//
// Windows and controllers listen by their own Listen (EventListener.h), which also ends by itself.
class EventManager final : public GameModuleBase {
public:
    using Handler = Delegate<const void*>;  // takes any event

    // Queues the event: its handlers run in the next update, on the main thread. Safe from any thread.
    template <class Event>
    void Fire(Event event) {
        CheckOwning<Event>();
        auto args = ReferencePool::Fetch<Args<Event>>();
        args->event.emplace(std::move(event));
        Enqueue(std::move(args));
    }
    // Queues the event, unless one of its kind is queued already: for events that only say "look again".
    template <class Event>
    requires std::is_empty_v<Event>
    void FireOnce(Event event) {
        if (!IsQueued(TypeNumber<Event>())) Fire(event);
    }
    // Fires the event at once: its handlers run before this call returns.
    template <class Event>
    void FireNow(const Event& event) {
        CheckOwning<Event>();
        Deliver(TypeNumber<Event>(), &event);
    }

    // The handler is an object and its operation, or a function; both may leave out the event:
    // Subscribe<MailEvents::Read>({this, &Mailbox::OnRead}).
    template <class Event>
    void Subscribe(const Delegate<const Event&>& handler) {
        Subscribe(TypeNumber<Event>(), Erase(handler));
    }
    // Removes one handler; among equal ones, the one that was added last.
    template <class Event>
    void Unsubscribe(const Delegate<const Event&>& handler) {
        Unsubscribe(TypeNumber<Event>(), handler.Id());
    }
    template <class Event>
    void Unsubscribe() {
        mHandlers.erase(TypeNumber<Event>());
    }
    template <class Event>
    bool Check(const Delegate<const Event&>& handler) const {
        return Check(TypeNumber<Event>(), handler.Id());
    }
    // These three take the event's number in place of its type.
    void Subscribe(int event, Handler handler);
    void Unsubscribe(int event, const HandlerId& handler);
    bool Check(int event, const HandlerId& handler) const;

    int Priority() const override { return 100; }
    void Update(float deltaTime) override;
    void Shutdown() override;

private:
    template <class Event_>
    struct Args final : GameEventArgs {
        std::optional<Event_> event;
        int EventId() const override { return TypeNumber<Event_>(); }
        const void* Event() const override { return &*event; }
        void Dispose() override { event.reset(); }
    };
    using Handlers = std::vector<Handler>;

    // Checks that an event owns its data: handlers may keep it, and it may wait in the queue for long.
    template <class Event>
    static constexpr void CheckOwning() {
        static_assert(std::is_object_v<Event> && std::is_move_assignable_v<Event>,
                      "an event owns what it carries: no references, no constants");
    }
    template <class Event>
    static Handler Erase(const Delegate<const Event&>& handler) {
        if (!handler) return {};
        return {handler.Id(), [handler](const void* event) { handler(*static_cast<const Event*>(event)); }};
    }
    void Enqueue(Pooled<GameEventArgs> args);
    bool IsQueued(int id);
    void Deliver(int id, const void* event);

    // Returns the list to change. While a delivery walks the list, this is a new copy.
    static Handlers& ListToChange(std::shared_ptr<Handlers>& handlers);
    std::unordered_map<int, std::shared_ptr<Handlers>> mHandlers;
    std::mutex mLock;
    std::vector<Pooled<GameEventArgs>> mEvents;
};

}  // namespace VurHotfixFramework
