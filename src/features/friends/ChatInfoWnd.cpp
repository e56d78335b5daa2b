/*
 * Shows the card of a chat line's sender. The function provided for Features::ShowSender passes
 * the entry and the portrait to InitData; AfterShow then turns the entry into a PersonInfo and
 * gives it to ShowCard together with the portrait.
 */
#include "features/friends/ChatInfoWnd.h"

#include "features/chat/ChatRow.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<ChatInfoWnd, WindowBase>();
static const Provides sShowSender(Features::ShowSender, [](const ChatEntry& entry, engine::Node* portrait) {
    Game::WindowsMgr().ShowWindow<ChatInfoWnd>(entry, portrait);
});

void ChatInfoWnd::InitData(const ChatEntry& entry, engine::Node* portrait) {
    mChatMessage = entry;
    mPortrait = portrait;
}

void ChatInfoWnd::AfterInit() {
    PersonCard::AfterInit();
    Use({.view = "Button_Info", .befriend = "Button_AddFri", .talk = "Button_Chat", .invite = "Button_Team"});
}

void ChatInfoWnd::AfterShow() {
    SetText("NameText", engine::PlainWords(mChatMessage->Name));
    ShowCard(PersonInfo::Of(*mChatMessage), mPortrait.get());
}

}  // namespace VurHotfixRunTime
