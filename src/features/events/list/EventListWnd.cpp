#include "features/events/list/EventListWnd.h"

#include "features/events/list/EventListController.h"
#include "features/events/list/ListedActivity.h"
#include "ui/Window.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<EventListWnd, WindowBase>();

void EventListWnd::AfterInit() {
    for (const ListedActivity* event : ListedActivity::All())
        RegisterEventClick(event->button, [this, event] {
            OpenWindow(event->window);
            Close();
        });
    for (const char* way : {"Button_Close", "bgmask"}) RegisterEventClick(way, [this] { Close(); });
}

void EventListWnd::AfterShow() {
    Listen<Activity::Changed>(&EventListWnd::Refresh);
    Refresh();
}

void EventListWnd::Refresh() {
    for (const ListedActivity* event : ListedActivity::All()) {
        SetActive(event->button, event->activity().IsOpen());
        SetDot(Find(event->button), event->activity().IsCalling(), "Alert");
    }
    if (!Game::Get<EventListController>().IsActivity()) Close();
}

}  // namespace VurHotfixRunTime
