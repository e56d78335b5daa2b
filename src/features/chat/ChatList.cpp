#include "features/chat/ChatList.h"

#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/ui/RecyclingList.h"
#include "features/chat/ChatController.h"
#include "features/chat/ChatRow.h"

namespace VurHotfixRunTime {

ChatList* ChatList::UseIn(engine::Node* list) {
    if (!list) return nullptr;
    auto* lines = list->Add<ChatList>();
    lines->Use(list->Get<engine::RecyclingList>());
    return lines;
}

void ChatList::Use(engine::RecyclingList* list) {
    mList = list;
    mList->onShow.Add([this](engine::Node* row, int index) {
        if (static_cast<size_t>(index) < mEntries.size())
            row->GetOrAdd<ChatRow>()->Show(mEntries[static_cast<size_t>(index)]);
    });
    mList->onShownAtEnd.Add([this] { SetUnread(0); });
}

void ChatList::Begin(RecordList<ChatMessage> entries) {
    mEntries = std::move(entries);
    GoToEnd();
}

// Adds the entry at the end, unless the list has it already.
void ChatList::Add(const ChatEntry& entry) {
    if (std::ranges::count(mEntries, entry) == 0) mEntries.push_back(entry);
}

void ChatList::GoToEnd() {
    mList->Fill(static_cast<int>(mEntries.size()), engine::RecyclingList::kEnd);
    SetUnread(0);
}

void ChatList::LateUpdate() {
    const engine::Vec2 room = node()->Rect()->Size();
    if (std::exchange(mRoom, room) != room && mIsAtEnd) GoToEnd();  // a smaller list would hide the last line
    Follow();
    mIsAtEnd = mList->LastInView();
}

void ChatList::Follow() {
    const int before = mList->Count(), count = static_cast<int>(mEntries.size());
    if (count == before) return;
    const int unread = mList->LastInView() ? 0 : mUnread + count - before;
    const int gone = std::max(count - static_cast<int>(ChatController::kMostOfAll), 0);
    mEntries.erase(mEntries.begin(), mEntries.begin() + gone);
    if (gone > 0) mList->DropFirst(gone);
    if (unread == 0) return GoToEnd();
    mList->Fill(count - gone);
    SetUnread(unread);
}

void ChatList::SetUnread(int unread) {
    if (std::exchange(mUnread, unread) != unread) onUnread();
}

}  // namespace VurHotfixRunTime
