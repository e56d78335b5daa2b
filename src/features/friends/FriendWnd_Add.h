#pragma once
#include "framework/Records.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace Msg {
struct OtherPlayerBaseData;
}

namespace VurHotfixRunTime {

namespace FriendWndEvent {
struct FriendRecommendEvent;
struct SearchFriendEvent;
}  // namespace FriendWndEvent

// Lists who wants to be the player's friend, and whom he might ask: players found by name or number, else those whom
// the server recommends.
class FriendWnd_Add final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void RefreshChannel();
    void SwitchingMode(bool isByNumber);
    void OnSeekFriendBtn();
    void OnSearchFriend(const FriendWndEvent::SearchFriendEvent& event);
    void OnFriendRecommend(const FriendWndEvent::FriendRecommendEvent& event);
    void ShowFound(RecordList<Msg::OtherPlayerBaseData> players);
    void RefreshSearchFriendInfo();

    Rows mApplies, mFound;
    RecordList<Msg::OtherPlayerBaseData> mPlayers;  // found or recommended
    bool mIsByNumber = false;
};

}  // namespace VurHotfixRunTime
