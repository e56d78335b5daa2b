#include "framework/events/EventListener.h"

namespace VurHotfixFramework {

EventManager* EventListener::Events() { return GameModuleManager::GetModule<EventManager>(); }

void EventListener::Stop(int event) {
    EventManager* events = mHeard.empty() ? nullptr : Events();
    std::erase_if(mHeard, [&](const auto& heard) {
        if (event != 0 && heard.first != event) return false;
        if (events) events->Unsubscribe(heard.first, heard.second);
        return true;
    });
}

}  // namespace VurHotfixFramework
