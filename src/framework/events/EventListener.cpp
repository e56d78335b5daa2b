#include "framework/events/EventListener.h"

namespace VurHotfixFramework {

EventManager* EventListener::Events() { return GameModuleManager::GetModule<EventManager>(); }

void EventListener::Stop(int event) {
    EventManager* events = mHeard.empty() ? nullptr : Events();
    std::erase_if(mHeard, [&](const Heard& heard) {
        if (event != 0 && heard.event != event) return false;
        if (events) heard.stop(*events);
        return true;
    });
}

}  // namespace VurHotfixFramework
