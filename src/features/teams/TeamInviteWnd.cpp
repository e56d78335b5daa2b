/*
 * Lets the team's leader fill free seats by inviting friends, adding followers or posting the room
 * in the chat. The three tabs share one window, and the first two also share the rows in mRows, so
 * ChangeTab clears what the last tab left before the new one draws itself. Friends come from a
 * server reply kept in mFriends, followers are read from RetinueController at each draw, and a
 * post is tracked by mSent until its answer arrives. Room updates redraw the open tab or close the
 * window once the player no longer leads.
 */
#include "features/teams/TeamInviteWnd.h"

#include "clock/HeartBeatController.h"
#include "features/chat/ChatController.h"
#include "features/chat/ChatEvent.h"
#include "features/followers/RetinueController.h"
#include "features/friends/FriendController.h"
#include "features/guide/GuideController.h"
#include "features/teams/TeamController.h"
#include "features/teams/TeamDungeon.h"
#include "features/teams/TeamWndEvent.h"
#include "framework/commands/SendCommand.h"
#include "protocol/ChatCommands.h"
#include "protocol/Friend.h"
#include "protocol/NewTeam.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Presentation.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/people/PersonCell.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

using Msg::TeamJudgeUpdateType;

static const auto sType = Describe<TeamInviteWnd, WindowBase>();

namespace {

// The values double as the tab indices of mTabs, so their order must match the tabs in the window.
enum Tab { Friends, Followers, Post };

TeamController& Teams() { return Game::Get<TeamController>(); }

}  // namespace

void TeamInviteWnd::AfterInit() {
    mTabs.emplace(Find("Tab"), [this](auto&) { ChangeTab(mTabs->GetSelectTagIndex()); });
    mRows.Use(Find("Content"), Find("Player"));
    RegisterEventClick("Close", [this] { Close(); });
    RegisterEventClick("Button_Send", [this] { OnMessageSend(); });
    RegisterEventClick("Left", [this] { Change(mChannel - 1); });
    RegisterEventClick("Right", [this] { Change(mChannel + 1); });
}

void TeamInviteWnd::AfterShow() {
    Listen<TeamWndEvent::TeamJudgeGetFriendEvent>(&TeamInviteWnd::OnTeamJudgeGetFriend);
    Listen<TeamWndEvent::TeamInfoUpdateEvent>(&TeamInviteWnd::OnUpdateTeamInfo);
    Listen<ChatEvent::ChatMsgEvent>(&TeamInviteWnd::OnPosted);
    // Forgets a post from an earlier showing. mNextPost is left alone, so reopening the window
    // does not shorten the wait.
    mSent = 0;
    SetActive(mTabs->Get(Post), Teams().TeamInfo()->State == Msg::TeamState::TypePublic);
    ChangeTab(Friends);
    // The friends tab is drawn before this answer is in, from what mFriends holds, and is redrawn
    // by OnTeamJudgeGetFriend.
    Teams().ReqTeamJudgeGetFriend();
}

void TeamInviteWnd::OnTeamJudgeGetFriend(const TeamWndEvent::TeamJudgeGetFriendEvent& event) {
    mFriends.assign(event.cmd->Infos.begin(), event.cmd->Infos.end());
    // Only friends who are free can be invited; the others are dropped here, so every later draw
    // from mFriends leaves them out.
    std::erase_if(mFriends, [](const auto& one) { return one->Type != Msg::PlayerStateType::PlayerInFree; });
    // On another tab the reply is only stored. Drawing it would put friends into the rows that the
    // followers use; ChangeTab draws it later.
    if (mTabs->GetSelectTagIndex() == Friends) RefreshFriend();
}

void TeamInviteWnd::OnUpdateTeamInfo(const TeamWndEvent::TeamInfoUpdateEvent& event) {
    if (!Teams().IsLeader()) return Close();
    if (event.cmd->Type != TeamJudgeUpdateType::AddMember && event.cmd->Type != TeamJudgeUpdateType::DelMember) return;
    // Friends need a new answer from the server, as their states may have changed. Followers can
    // be redrawn at once, because RefreshFollow compares them with the room itself.
    if (mTabs->GetSelectTagIndex() == Friends) Teams().ReqTeamJudgeGetFriend();
    if (mTabs->GetSelectTagIndex() == Followers) RefreshFollow();
}

void TeamInviteWnd::ChangeTab(int tab) {
    mTabs->Select(tab);
    SetActive("PublicRoom", tab == Post);
    // Both notices are hidden here because each refresh sets only its own.
    SetActive("NoFriend", false);
    SetActive("NoFollow", false);
    mRows.Clear();
    if (tab == Friends) RefreshFriend();
    if (tab == Followers) RefreshFollow();
    if (tab == Post) RefreshRoom();
}

// ---- Inviting friends

void TeamInviteWnd::RefreshFriend() {
    std::vector<PersonInfo> free;
    // The reply supplies ids and states, while names and looks come from FriendController. A
    // friend it does not know is skipped.
    for (const auto& one : mFriends)
        if (const auto* player = Game::Get<FriendController>().GetFriendPlayer(one->PlayerId))
            free.push_back(PersonInfo::Of(*player->mPlayerBaseData));
    mRows.Fill(free, &PersonInfo::id, [this](engine::Node* row, const PersonInfo& player) {
        SetPicture("Bg2", "Friend", "talk_kuang", row);
        PersonCell::Show(row, player, &SkinBase::ChatIcon);
        SetActive("Add", true, row);
        SetActive("Time_Text", false, row);
        // The id is copied because player refers to an entry of the local list, which is gone by
        // the time of the click.
        RegisterEventClick(Find("Add", row), [this, id = player.id] { Invite(id); });
    });
    SetActive("NoFriend", free.empty());
}

void TeamInviteWnd::Invite(int64_t playerId) {
    constexpr int kFull = 711, kInvited = 794, kRest = 3000;
    // Seats are checked at the click, since the room may have filled after the row was drawn. An
    // invitation reserves no seat.
    if (Teams().EmptyPosion() < 0) return TipsWnd::ShowText(kFull);
    Teams().ReqTeamJudgeAsk({playerId});
    TipsWnd::ShowText(kInvited);
    engine::Node* row = mRows.Of(playerId);
    const auto rest = [this](engine::Node* at, bool isResting) {
        SetActive("Add", !isResting, at);
        SetActive("Time_Text", isResting, at);
    };
    rest(row, true);
    // The button gives way to a countdown for 3000 milliseconds, on this row only, so other
    // friends can be invited meanwhile.
    CountDownTo(
        Find<engine::Text>("Time_Text", row), HeartBeatController::MSecond() + kRest, [=] { rest(row, false); },
        [](int64_t left) { return engine::Format("{0}s", left); });
}

// ---- Adding followers

void TeamInviteWnd::RefreshFollow() {
    constexpr int kFull = 710;
    auto& retinue = Game::Get<RetinueController>();
    std::vector<const RetinueInfo*> free;
    // Followers sit in the room under their RId, so Find tells which are already there. Empty
    // entries are skipped.
    for (int index = 0; index < retinue.ExistingCount(); ++index)
        if (const RetinueInfo* one = retinue.GetExistingRetinueInfo(index); one && !Teams().Find(one->RId()))
            free.push_back(one);
    mRows.Fill(free, &RetinueInfo::RId, [this](engine::Node* row, const RetinueInfo& follower) {
        const auto* look = CommonHelper::GetItemImageBase(follower.RetinueBase->Rare);
        SetPicture("Bg2", "Friend", look ? look->ReTalkBG : "", row);
        PersonInfo person;
        person.name = follower.mUnitBase ? follower.mUnitBase->Name : "";
        person.level = follower.LV();
        if (follower.mSkinBase) {
            person.role = follower.mSkinBase->UnitId;
            person.skin = follower.mSkinBase->skinId;
        }
        PersonCell::Show(row, person, &SkinBase::ChatIcon);
        SetActive("Add", true, row);  // the row may have shown a friend who was just invited
        SetActive("Time_Text", false, row);
        RegisterEventClick(Find("Add", row), [rid = follower.RId()] {
            // The seat is picked at the click and not when drawing, because adding one follower
            // takes the seat that the other rows would have named.
            const int seat = Teams().EmptyPosion();
            seat < 0 ? TipsWnd::ShowText(kFull) : Teams().ReqTeamJudgeAddRetinue(rid, seat);
        });
    });
    SetActive("NoFollow", free.empty());
}

// ---- A post in the chat that anybody may answer

void TeamInviteWnd::RefreshRoom() {
    // World is always present and comes first, so Change never divides by zero after this and
    // Change(0) selects it.
    mChannels = {ChannelType::World};
    if (Features::IsJoinGuild()) mChannels.push_back(ChannelType::Guild);
    const auto* battle = Teams().Battle();
    if (!battle) return;
    const auto& treasure = Teams().TeamInfo()->TeamTreasureData;
    SetIcon("Image", EIconType::Unit, battle->Icon);
    SetText("Name", treasure ? engine::Format("Lv{0} {1}", treasure->TreasureLv, battle->name) : battle->name);
    RestAfterPost();
    Change(0);
}

// Greys the button until the next post is allowed.
void TeamInviteWnd::RestAfterPost() {
    constexpr int kSeconds = 31082;
    const bool isResting = mNextPost > HeartBeatController::MSecond();
    UIHelper::GreyImage(Find<engine::Image>("Button_Send"), isResting);
    SetActive("Time", isResting);
    // When the countdown ends this method runs again, finds the time reached, and restores the
    // button and hides the text.
    if (isResting)
        CountDownTo(
            Find<engine::Text>("Time"), mNextPost, [this] { RestAfterPost(); },
            [](int64_t left) { return CommonHelper::Format(kSeconds, left); });
}

void TeamInviteWnd::Change(int channel) {
    constexpr int kWorld = 12193, kGuild = 12192;
    const int count = static_cast<int>(mChannels.size());
    // Adding count keeps a step left from 0 from going negative. With two channels, left from 0
    // gives (-1 + 2) % 2 = 1 and right from 1 gives (2 + 2) % 2 = 0; with one channel it stays 0.
    mChannel = (channel + count) % count;
    SetText(
        "Text",
        CommonHelper::GetTranslate(mChannels[static_cast<size_t>(mChannel)] == ChannelType::Guild ? kGuild : kWorld),
        Find("SwitchTto"));
}

void TeamInviteWnd::OnMessageSend() {
    auto& chat = Game::Get<ChatController>();
    // The first test holds back a second post while one is unanswered, the second enforces the
    // wait after a successful one, whatever state the button is in.
    if (!chat.CheckAnswered(mSent) || mNextPost > HeartBeatController::MSecond()) return;
    const auto post = std::make_shared<Msg::ChatMessage>();
    post->ChatMsgType = Msg::ChatMsgType::Team;
    // The post names the team only by its id and carries the guide the player is in at this
    // moment.
    post->TeamId = Teams().TeamInfo()->TeamId;
    post->GuideFlag = static_cast<int>(Game::Get<GuideController>().ActionGuideType());
    mSent = chat.ReqChatMsg(mChannels[static_cast<size_t>(mChannel)], post);
}

void TeamInviteWnd::OnPosted(const ChatEvent::ChatMsgEvent& event) {
    // Chat events for other requests arrive here too and must not start the wait or close the
    // window.
    if (event.Request != mSent) return;
    mSent = 0;
    // After a refusal mSent is already cleared and mNextPost unchanged, so the player can try
    // again at once. Only an accepted post starts the wait of kMinute.
    if (event.RetCode) return;
    mNextPost = HeartBeatController::MSecond() + kMinute;
    Close();
}

}  // namespace VurHotfixRunTime
