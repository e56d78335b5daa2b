#pragma once
#include "framework/events/EventManager.h"

namespace VurHotfixFramework {

// Lets a derived class listen to events. Listening ends with StopListening or with the object, even while an event is
// delivered. Listening again with the same handler changes nothing, so a window shown twice hears once.
class EventListener {
public:
    EventListener() = default;
    EventListener(const EventListener&) = delete;
    EventListener& operator=(const EventListener&) = delete;
    virtual ~EventListener() { StopListening(); }

protected:
    // Listen<MailEvents::Read>(&MailWnd::OnRead): the handler takes the event or nothing.
    template <class Event, class Self, class... A>
    void Listen(void (Self::*handler)(A...)) {
        EventManager* events = Events();
        const int number = TypeNumber<Event>();
        auto* self = static_cast<Self*>(this);
        const HandlerId id(self, handler);
        if (!events || events->Check(number, id)) return;
        // A running delivery still calls a listener that has just stopped listening, but never a destroyed one.
        events->Subscribe(number, {id, [self, handler, life = std::weak_ptr(mLife)](const void* event) {
                                       if (!life.expired())
                                           CallOperation(self, handler, *static_cast<const Event*>(event));
                                   }});
        mHeard.emplace_back(number, id);
    }
    template <class Event>
    void StopListening() {
        Stop(TypeNumber<Event>());
    }
    void StopListening() { Stop(0); }

private:
    static EventManager* Events();
    void Stop(int event);

    std::vector<std::pair<int, HandlerId>> mHeard;  // each event's number and its handler
    std::shared_ptr<char> mLife = std::make_shared<char>();
};

}  // namespace VurHotfixFramework
