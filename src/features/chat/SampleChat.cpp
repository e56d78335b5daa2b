// Fills the chat's windows with a sample talk.
#include "clock/HeartBeatController.h"
#include "features/chat/ChatSystemWnd.h"
#include "features/chat/ChatWnd.h"
#include "features/chat/EmojiTipsWnd.h"
#include "features/chat/SystemRadioWnd.h"
#include "features/chat/TeamRadioWnd.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/ChatCommands.h"
#include "protocol/Items.h"
#include "protocol/NewTeam.h"
#include "ui/framework/WindowPreview.h"
#include "ui/tips/SampleTouch.h"

namespace VurHotfixRunTime {

namespace {

using Msg::ChatEnv;

// Builds a broadcast as if a player had just spoken. SendTime is in milliseconds, which is why
// Invite multiplies its seconds by 1000.
Msg::L2C_ChatBroadcast Line(ChatEnv channel, int64_t player, int role, std::string name, std::string words) {
    Msg::L2C_ChatBroadcast line;
    line.ChatEnv = channel;
    line.PlayerId = player;
    line.RoleId = role;
    line.Lv = 30;
    line.Name = std::move(name);
    line.SendTime = HeartBeatController::MSecond();
    line.ChatMsg = std::make_shared<Msg::ChatMessage>();
    line.ChatMsg->Text = std::move(words);
    return line;
}

// Copies the line into the reply of the broadcast command, so the caller's line stays as it was.
void Say(const Msg::L2C_ChatBroadcast& line) {
    ReceiveCommand<L2C_RspChatBroadcastCommand>([&](auto& reply) { reply = line; });
}

// Starts from a line without words and makes it a team invitation; with secondsAgo = 90 the send
// time moves back by 90000.
void Invite(int64_t player, int role, std::string name, int battle, int64_t secondsAgo) {
    auto line = Line(ChatEnv::ChatWorld, player, role, std::move(name), "");
    line.SendTime -= secondsAgo * 1000;
    line.ChatMsg->ChatMsgType = Msg::ChatMsgType::Team;
    // The player's id serves as the team's id too, so the two invitations below belong to
    // different teams, 9003 and 9008.
    line.ChatMsg->TeamId = player;
    line.ChatMsg->Info = std::make_shared<Msg::TeamJudgeListInfo>();
    line.ChatMsg->Info->CheckPoint = battle;
    line.ChatMsg->Info->Num = 2;
    Say(line);
}

// Makes the entry directly, without a command, because SystemRadioWnd takes a finished ChatEntry.
// The contents equal those of the system message in sTalk.
ChatEntry Notice() {
    Msg::L2C_SystemMessage notice;
    notice.MessageId = 1;
    notice.Args = {"沈三更"};
    notice.Item = std::make_shared<Msg::Item>();
    notice.Item->ItemId = 106105;
    return ChatMessage::Of(notice);
}

const SampleData sTalk{[] {
    Say(Line(ChatEnv::ChatWorld, 9001, 1010, "沈三更", "雾又起来了，今晚的钟谁去守？"));
    Say(Line(ChatEnv::ChatWorld, 9002, 1020, "白露",
             "我去。[#smile] 记得给我留一碗热汤，昨天回来的时候灶都凉了，[#cry] 连锅底也没剩下。"));
    Say(Line(ChatEnv::ChatTeam, 9004, 1040, "苏合香", "药草带够了吗？"));
    Say(Line(ChatEnv::ChatGuild, 9006, 1060, "弓长岭", "今天的捐献别忘了。"));
    // Comes after newer lines though it is 90 seconds old, so the order of arrival differs from
    // the order of send times here.
    Invite(9003, 1030, "燕小七", 1002, 90);
    // Has tags typed by the player beside a code: the tags are to appear as typed, while a known
    // code becomes a picture.
    Say(Line(ChatEnv::ChatWorld, 1, 1010, "阿雾", "<b>我也去</b>，等我 [#fight]"));
    Invite(9008, 1010, "阿福", 1001, 5);
    Say(Line(ChatEnv::ChatWorld, 9010, 1030, "初来乍到", "[#what]"));
    ReceiveCommand<L2C_RspSystemMessageCommand>([](auto& notice) {
        notice.MessageId = 1;
        notice.Args = {"沈三更"};
        notice.Item = std::make_shared<Msg::Item>();
        notice.Item->ItemId = 106105;
    });
    // Closes the banner in case the notice above has opened it; sBanner shows it on its own.
    Game::WindowsMgr().CloseWindow<SystemRadioWnd>();
}};

const SampleWindow<ChatWnd> sChat{ChatWnd::TabOf(ChannelType::World)};
const SampleWindow<SystemRadioWnd> sBanner{[] { Game::WindowsMgr().ShowWindow<SystemRadioWnd>(Notice()); }};
const SampleWindow<EmojiTipsWnd> sMemes{
    [] { Game::WindowsMgr().ShowWindow<EmojiTipsWnd>(SampleTouch(), [](const std::string&) {}); }};
// Shows the same window four times; each call adds one text to its queue, and the window starts at
// most one of them a frame. The second text has two equal codes side by side, which need a gap
// each.
const SampleWindow<TeamRadioWnd> sBullets{[] {
    for (const char* words : {"左边那个先倒 [#good]", "我快没血了[#sweat][#sweat]", "撑住！", "药给你"})
        Game::WindowsMgr().ShowWindow<TeamRadioWnd>(
            ChatMessage::Of(Line(ChatEnv::ChatTeam, 9004, 1040, "苏合香", words)));
}};

}  // namespace

}  // namespace VurHotfixRunTime
