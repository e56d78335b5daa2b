#include "features/friends/StartTalk.h"

#include "features/friends/FriendController.h"
#include "features/friends/FriendWnd.h"
#include "features/friends/FriendWndEvent.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

void StartTalk::Start(const PersonInfo& person) {
    mPartner = person.id;
    if (Game::Get<FriendController>().ReqAddContact(person.id, person.name, person.uid, person.role)) return Open();
    Listen<FriendWndEvent::AddContactEvent>(&StartTalk::OnContact);
}

void StartTalk::OnContact(const FriendWndEvent::AddContactEvent& event) {
    if (event.PlayerId == mPartner) Open();
}

void StartTalk::Open() {
    Game::Get<FriendController>().SetChatObject(mPartner);
    Game::WindowsMgr().ShowWindow<FriendWnd>(FriendWnd::Talk);
    if (WindowBase* chat = Game::WindowsMgr().FindWindowByName("ChatWnd")) chat->Close();  // the chat covers FriendWnd
    mWindow->Close();
}

}  // namespace VurHotfixRunTime
