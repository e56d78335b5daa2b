#include "features/events/list/EventListController.h"

#include "features/events/list/ListedActivity.h"
#include "features/remind/RemindController.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

EventListController& EventList() { return Game::Get<EventListController>(); }

const InTown sInTown{[] { EventList().RefreshRemind(); }};
const HubButton sButton{{.name = "Button_EventList",
                         .press = [] { OpenWindow("EventListWnd"); },
                         .reminder = Build_Bubble::EventList,
                         .isShown = [] { return EventList().IsActivity(); }}};

}  // namespace

void EventListController::Init() {
    ControllerBase::Init();
    Listen<Activity::Changed>(&EventListController::RefreshRemind);
}

bool EventListController::IsActivity() const {
    return std::ranges::any_of(ListedActivity::All(), [](const auto* event) { return event->activity().IsOpen(); });
}

bool EventListController::IsRemind() const {
    return std::ranges::any_of(ListedActivity::All(), [](const auto* event) { return event->activity().IsCalling(); });
}

void EventListController::RefreshRemind() {
    Game::Get<RemindController>().SetSign(IsRemind(), Build_Bubble::EventList, Build_Child::Subset_0);
}

}  // namespace VurHotfixRunTime
