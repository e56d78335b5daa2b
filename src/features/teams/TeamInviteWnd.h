#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"
#include "ui/lists/TagTool.h"

namespace Msg {
struct TeamFriendInfo;
}  // namespace Msg

namespace VurHotfixRunTime {

enum class ChannelType;
namespace ChatEvent {
struct ChatMsgEvent;
}
namespace TeamWndEvent {
struct TeamInfoUpdateEvent;
struct TeamJudgeGetFriendEvent;
}  // namespace TeamWndEvent

// Lets the leader fill the free seats: with friends, with followers, or with whoever answers a post in the chat.
class TeamInviteWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void OnTeamJudgeGetFriend(const TeamWndEvent::TeamJudgeGetFriendEvent& event);
    void OnUpdateTeamInfo(const TeamWndEvent::TeamInfoUpdateEvent& event);
    void ChangeTab(int tab);
    void RefreshFriend();
    void Invite(int64_t playerId);
    void RefreshFollow();

    // ---- The post in the chat
    void RefreshRoom();
    void RestAfterPost();
    void Change(int channel);
    void OnMessageSend();
    void OnPosted(const ChatEvent::ChatMsgEvent& event);

    std::optional<TagTool> mTabs;
    Rows mRows;
    std::vector<std::shared_ptr<const Msg::TeamFriendInfo>> mFriends;  // friends who are free
    std::vector<ChannelType> mChannels;
    int mChannel = 0;
    int mSent = 0;          // number of the unanswered request to post; 0: none
    int64_t mNextPost = 0;  // server time of the next post; kept after closing
};

}  // namespace VurHotfixRunTime
