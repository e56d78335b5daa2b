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

// The leader fills the free seats: with friends, with followers, or with whoever reads a post.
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

    // ---- The post
    void RefreshRoom();
    void RestAfterPost();
    void Change(int channel);
    void OnMessageSend();
    void OnPosted(const ChatEvent::ChatMsgEvent& event);

    std::optional<TagTool> mTabs;
    Rows mRows;
    std::vector<std::shared_ptr<const Msg::TeamFriendInfo>> mFriends;  // who are free
    std::vector<ChannelType> mChannels;
    int mChannel = 0;
    int mSent = 0;          // the post that has no answer yet
    int64_t mNextPost = 0;  // server time; outlives the closing
};

}  // namespace VurHotfixRunTime
