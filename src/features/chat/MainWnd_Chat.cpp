#include "features/chat/MainWnd_Chat.h"

#include "engine/RectTransform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RecyclingList.h"
#include "features/chat/ChatController.h"
#include "features/chat/ChatEvent.h"
#include "features/chat/ChatRow.h"
#include "features/chat/ChatWnd.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<MainWnd_Chat, WindowBase>();

void MainWnd_Chat::AfterInit() {
    engine::Node* list = Find("ChatScroll");
    mLines = ChatList::UseIn(list);
    mLines->onUnread.Add([this] { mLines->GoToEnd(); });  // the latest words, whatever was looked at
    list->Get<engine::RecyclingList>()->onShow.Add(
        [this](engine::Node* row, int) { RegisterEventClick(row, [this, row] { OnRow(row); }); });
    RegisterEventClick(list, [] { Game::WindowsMgr().ShowWindow<ChatWnd>(); });
}

void MainWnd_Chat::AfterShow() {
    constexpr std::array kPlaces{engine::Vec2{0, 25}, engine::Vec2{0, -25}, engine::Vec2{0, 250}};
    if (const auto place = static_cast<size_t>(PosIndex); place < kPlaces.size())
        Find("Bg")->Rect()->SetAnchoredPosition(kPlaces[place]);
    ReSortOrder();
    Listen<ChatEvent::ChatBroadcastEvent>(&MainWnd_Chat::OnBroadcast);
    mLines->Begin(Game::Get<ChatController>().Messages(ChannelType::AllMessage));
}

// In the town it is a part of the hub: what covers that covers it, too.
void MainWnd_Chat::ReSortOrder() {
    const WindowBase* hub = PosIndex == 0 ? Game::WindowsMgr().FindWindowByName("MainWnd") : nullptr;
    if (hub) gameObject()->Get<engine::Canvas>()->sortingOrder = hub->Order() + 1;
}

void MainWnd_Chat::OnBroadcast(const ChatEvent::ChatBroadcastEvent& event) { mLines->Add(event.Message); }

void MainWnd_Chat::OnRow(engine::Node* row) {
    const ChatEntry& entry = row->Get<ChatRow>()->Entry();
    if (entry) Game::WindowsMgr().ShowWindow<ChatWnd>(ChatWnd::TabOf(entry->ChatEnv));
}

}  // namespace VurHotfixRunTime
