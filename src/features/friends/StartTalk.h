#pragma once
#include "framework/events/EventListener.h"
#include "ui/people/PersonCell.h"

namespace VurHotfixRunTime {

class WindowBase;

namespace FriendWndEvent {
struct AddContactEvent;
}

// Leads from a window to the talk with the player whom it shows. A stranger becomes a contact first; once he is one,
// the friends' window opens at his talk and the first window closes.
//
//   RegisterEventClick("SendBtn", [this] { mTalk.Start(mPerson); });
//   mTalk.Cancel();                                                    // in BeforeClose
class StartTalk final : public VurHotfixFramework::EventListener {
public:
    explicit StartTalk(WindowBase* window) : mWindow(window) {}
    void Start(const PersonInfo& person);
    void Cancel() { StopListening(); }

private:
    void OnContact(const FriendWndEvent::AddContactEvent& event);
    void Open();

    WindowBase* mWindow;
    int64_t mPartner = 0;
};

}  // namespace VurHotfixRunTime
