#pragma once
#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Signal.h"
#include "features/chat/ChatMessage.h"

namespace engine {
class RecyclingList;
}

namespace VurHotfixRunTime {

// Shows the entries of a talk in a long list whose rows are ChatRows. The list follows the talk while its end is in
// view; for a player who has scrolled up it stays where it is, however many lines come and go. Rows are drawn at most
// once a frame, even if many lines arrive.
//
//   mLines = ChatList::UseIn(Find("ChatScroll"));                 // a node with a <RecyclingList/>
//   mLines->Begin(Game::Get<ChatController>().Messages(ChannelType::AllMessage));
//   mLines->Add(entry);
class ChatList final : public engine::Behaviour {
public:
    static ChatList* UseIn(engine::Node* list);
    std::unique_ptr<engine::Component> Copy() const override { return std::make_unique<ChatList>(); }

    void Begin(RecordList<ChatMessage> entries);
    void Add(const ChatEntry& entry);
    void GoToEnd();
    int Unread() const { return mUnread; }  // new entries below the part in view
    engine::Signal<> onUnread;              // fires when Unread() has changed

    void LateUpdate() override;

private:
    void Use(engine::RecyclingList* list);
    void Follow();
    void SetUnread(int unread);
    engine::RecyclingList* mList = nullptr;
    RecordList<ChatMessage> mEntries;
    int mUnread = 0;
    engine::Vec2 mRoom;
    bool mIsAtEnd = false;  // the last line was in view a frame ago
};

}  // namespace VurHotfixRunTime
