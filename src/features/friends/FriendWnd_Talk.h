#pragma once
#include "features/chat/ChatBox.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

struct FriendMessageData;

namespace FriendWndEvent {
struct FriendDataAddEvent;
struct FriendDataDelEvent;
}  // namespace FriendWndEvent

// Lists friends or contacts, and shows the talk with the chosen one. Friends can be visited on their farms.
class FriendWnd_Talk final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void RefreshWnd();
    void ShowPartner(int64_t playerId);
    void ChangeTab(bool isFriend);
    void RefreshView();
    void ShowRow(engine::Node* row, const FriendMessageData& player);
    static void Visit(int64_t playerId);
    void AskToDelete(int64_t playerId);

    void OnAdd(const FriendWndEvent::FriendDataAddEvent& event);
    void OnDelete(const FriendWndEvent::FriendDataDelEvent& event);

    bool IsFriend = true;  // the list shows friends, not contacts
    Rows mFriends;
    ChatBox mTalk;
};

}  // namespace VurHotfixRunTime
