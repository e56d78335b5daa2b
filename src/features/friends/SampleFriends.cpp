// Fills the friends' windows with sample people, to look at without a server.
#include "clock/HeartBeatController.h"
#include "features/character/CharacterDataController.h"
#include "features/friends/ChatInfoWnd.h"
#include "features/friends/CheckRoleWnd.h"
#include "features/friends/FriendWnd.h"
#include "features/friends/FriendWnd_Add.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/ChatCommands.h"
#include "protocol/FriendCommands.h"
#include "protocol/Items.h"
#include "protocol/Units.h"
#include "ui/Window.h"
#include "ui/shared/OpenWindow.h"
#include "ui/tips/SampleTouch.h"

namespace VurHotfixRunTime {

namespace {

std::shared_ptr<Msg::OtherPlayerBaseData> Somebody(int64_t id, std::string name, int role, int level, bool isOnline) {
    auto player = std::make_shared<Msg::OtherPlayerBaseData>();
    player->PlayerId = id;
    player->Uid = static_cast<int32_t>(id);
    player->Name = std::move(name);
    player->RoleId = role;
    player->Level = level;
    player->FightVal = level * 120;
    player->Online = isOnline;
    player->NorAttr = std::make_shared<Msg::NorAttr>();
    player->NorAttr->TransferCount = level > 40;
    return player;
}

void Say(int64_t from, std::string name, int role, std::string words) {
    ReceiveCommand<L2C_RspChatBroadcastCommand>([&](auto& line) {
        line.ChatEnv = Msg::ChatEnv::ChatPrivate;
        line.PlayerId = from;
        line.TarPlayerId = 9001;
        line.Name = name;
        line.RoleId = role;
        line.SendTime = HeartBeatController::MSecond();
        line.ChatMsg = std::make_shared<Msg::ChatMessage>();
        line.ChatMsg->Text = words;
    });
}

const SampleData sFriends{[] {
    ReceiveCommand<L2C_FriendDataCommand>([](auto& friends) {
        friends.FriendList = {Somebody(9001, "沈三更", 1010, 42, true), Somebody(9003, "燕小七", 1030, 35, false),
                              Somebody(9008, "阿福", 1010, 9, true)};
        friends.ApplyList = {Somebody(9006, "弓长岭", 1060, 22, true), Somebody(9010, "初来乍到", 1030, 1, true)};
    });
    ReceiveCommand<L2C_FriendContactListCommand>(
        [](auto& contacts) { contacts.ContactList = {Somebody(9002, "白露", 1020, 38, true)}; });
    Say(9003, "燕小七", 1030, "明天再去一次石阶？");
    Say(9001, "沈三更", 1010, "今晚雾散得早，桥头见。");
    Say(Game::Get<CharacterDataController>().UUID(), "阿雾", 1010, "好，我带上灯。");
}};

const SampleWindow<CheckRoleWnd> sView{[] {
    const auto player = std::make_shared<Msg::L2C_ViewPlayerData>();
    player->OtherPlayerBaseData = Somebody(9001, "沈三更", 1010, 42, true);
    player->UnitAttr = std::make_shared<Msg::UnitAttr>();
    player->UnitAttr->Hp = 1830;
    player->UnitAttr->MaxHp = 2100;
    player->UnitAttr->Satiation = 80;
    player->UnitAttr->MaxSatiation = 100;
    player->UnitAttr->Pressure = 40;
    player->UnitAttr->MinAttack = 210;
    player->UnitAttr->MaxAttack = 260;
    player->UnitAttr->Defense = 140;
    player->UnitAttr->Crit = 1234;
    Game::WindowsMgr().ShowWindow<CheckRoleWnd>(player);
}};

const SampleWindow<FriendWnd_Add> sSearch{[] { return OpenWindow("FriendWnd", int{FriendWnd::Add}); }};

const SampleWindow<ChatInfoWnd> sCard{[] {
    Msg::L2C_ChatBroadcast line;
    line.PlayerId = 9002;
    line.Name = "白露";
    line.RoleId = 1020;
    Game::WindowsMgr().ShowWindow<ChatInfoWnd>(ChatMessage::Of(line), SampleTouch());
}};

}  // namespace

}  // namespace VurHotfixRunTime
