/*
 * Fills a strip with the messages the controller already holds, then adds each broadcast line as
 * it arrives. AfterInit wires up the list and the clicks; AfterShow sets the layout, listens for
 * broadcasts and begins the list anew. A touch on a row or on the background leads to ChatWnd.
 */
#include "features/chat/MainWnd_Chat.h"

#include "engine/RectTransform.h"
#include "engine/ui/RecyclingList.h"
#include "features/chat/ChatController.h"
#include "features/chat/ChatEvent.h"
#include "features/chat/ChatRow.h"
#include "features/chat/ChatWnd.h"
#include "features/hub/HubPanel.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<MainWnd_Chat, WindowBase>();

void MainWnd_Chat::AfterInit() {
    engine::Node* list = Find("ChatScroll");
    mLines = ChatList::UseIn(list);
    mLines->onUnread.Add([this] { mLines->GoToEnd(); });  // always shows the latest words, even after scrolling
    list->Get<engine::RecyclingList>()->onShow.Add(
        [this](engine::Node* row, int) { RegisterEventClick(row, [this, row] { OnRow(row); }); });
    RegisterEventClick("Bg", [] { Game::WindowsMgr().ShowWindow<ChatWnd>(); });
}

void MainWnd_Chat::AfterShow() {
    struct Place {
        engine::Vec2 at;
        float width;
    };
    constexpr float kSign = 68;  // the strip's width beside a building's pages: only a line's sign fits
    constexpr std::array kPlaces{Place{{0, 25}, 500}, Place{{24, 16}, kSign}, Place{{0, 250}, 500}};
    // The cast turns a negative position into a huge number, so this one check guards both ends:
    // with -1 or 3 the strip keeps the place and width it has.
    if (const auto place = static_cast<size_t>(PosIndex); place < kPlaces.size()) {
        engine::RectTransform& strip = *Find("Bg")->Rect();
        strip.SetAnchoredPosition(kPlaces[place].at);
        strip.SetSize({kPlaces[place].width, strip.Size().y});
    }
    ReSortOrder();
    Listen<ChatEvent::ChatBroadcastEvent>(&MainWnd_Chat::OnBroadcast);
    mLines->Begin(Game::Get<ChatController>().Messages(ChannelType::AllMessage));
}

void MainWnd_Chat::ReSortOrder() {
    if (PosIndex == 0) LieOnHub(*this);
}

void MainWnd_Chat::OnBroadcast(const ChatEvent::ChatBroadcastEvent& event) { mLines->Add(event.Message); }

void MainWnd_Chat::OnRow(engine::Node* row) {
    const ChatEntry& entry = row->Get<ChatRow>()->Entry();
    // A row may hold no entry; a touch on it then does nothing here.
    if (entry) Game::WindowsMgr().ShowWindow<ChatWnd>(ChatWnd::TabOf(entry->ChatEnv));
}

}  // namespace VurHotfixRunTime
