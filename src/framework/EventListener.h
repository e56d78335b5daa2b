#pragma once
#include "framework/EventManager.h"

namespace VurHotfixFramework {

// Who derives from this listens to events without having to stop: all ends with StopListening or its own end, even
// while an event is being delivered. Asking for the same again changes nothing, so a window shown twice hears once.
class EventListener {
public:
    EventListener() = default;
    EventListener(const EventListener&) = delete;
    EventListener& operator=(const EventListener&) = delete;
    virtual ~EventListener() { StopListening(); }

protected:
    // Listen<MailEvents::Read>(&MailWnd::OnRead): takes the event or nothing.
    template <class Event, class Self, class... A>
    void Listen(void (Self::*handler)(A...)) {
        Self* self = static_cast<Self*>(this);
        Listen<Event>(Delegate<const Event&>(self, handler));
    }
    template <class Event>
    void Listen(Delegate<const Event&> handler) {
        EventManager* events = Events();
        if (!events || events->Check<Event>(handler)) return;
        // A delivery under way still reaches who stops listening, but never who is gone.
        handler =
            handler.template Adapt<Delegate<const Event&>>([handler, life = std::weak_ptr(mLife)](const Event& event) {
                if (!life.expired()) handler(event);
            });
        events->Subscribe<Event>(handler);
        mHeard.push_back({TypeNumber<Event>(), [handler](EventManager& from) { from.Unsubscribe<Event>(handler); }});
    }
    template <class Event>
    void StopListening() {
        StopListening(TypeNumber<Event>());
    }
    void StopListening() { StopListening(0); }

private:
    struct Heard {
        int event;
        std::function<void(EventManager&)> stop;
    };
    static EventManager* Events();
    void StopListening(int event);

    std::vector<Heard> mHeard;
    std::shared_ptr<char> mLife = std::make_shared<char>();
};

}  // namespace VurHotfixFramework
