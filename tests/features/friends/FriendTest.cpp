#include "clock/HeartBeatController.h"
#include "engine/Format.h"
#include "engine/ui/Controls.h"
#include "features/FeatureFixture.h"
#include "features/character/CharacterDataController.h"
#include "features/chat/ChatEvent.h"
#include "features/friends/CheckRoleWnd.h"
#include "features/friends/FriendController.h"
#include "features/friends/FriendWnd.h"
#include "features/friends/FriendWndEvent.h"
#include "features/remind/RemindController.h"
#include "login/ReconnectHelper.h"
#include "protocol/ChatCommands.h"
#include "protocol/ErrorCode.h"
#include "protocol/FriendCommands.h"
#include "protocol/SettingCommands.h"

namespace VurHotfixRunTime {

namespace {

using Msg::FDListType;
using testing::ElementsAre;
using testing::IsEmpty;
using Player = std::shared_ptr<Msg::OtherPlayerBaseData>;

Player Somebody(int64_t id, bool isOnline = true) {
    auto player = std::make_shared<Msg::OtherPlayerBaseData>();
    player->PlayerId = id;
    player->RoleId = 1010;
    player->Name = "P" + std::to_string(id);
    player->Online = isOnline;
    return player;
}

class Friends : public FeatureFixture {
protected:
    static FriendController& Mine() { return Game::Get<FriendController>(); }
    static void Know(std::vector<Player> friends, std::vector<Player> contacts = {}) {
        Say<L2C_FriendDataCommand>([&](auto& reply) { reply.FriendList = friends; });
        Say<L2C_FriendContactListCommand>([&](auto& reply) { reply.ContactList = contacts; });
    }
    static void Add(FDListType list, const Player& player) {
        Say<L2C_FriendDataAddCommand>([&](auto& push) {
            push.FdlType = list;
            push.OtherPlayerBaseData = player;
        });
    }
    static void Whisper(int64_t from, int64_t to, const std::string& words) {
        Say<L2C_RspChatBroadcastCommand>([&](auto& line) {
            line.ChatEnv = Msg::ChatEnv::ChatPrivate;
            line.PlayerId = from;
            line.TarPlayerId = to;
            line.ChatMsg = std::make_shared<Msg::ChatMessage>();
            line.ChatMsg->Text = words;
        });
    }
    static std::vector<int64_t> Ids(const FriendController::People& people) {
        std::vector<int64_t> ids;
        for (const auto& one : people) ids.push_back(one.PlayerID());
        return ids;
    }
    static size_t LinesWith(int64_t player) { return Mine().GetPlayer(player)->mChatMessages.size(); }
};

TEST_F(Friends, StandInTheOrderOfTheirTalks) {
    Game::Get<HeartBeatController>().ResetGameTime(1'000'000);
    Know({Somebody(1, false), Somebody(2), Somebody(3)});
    EXPECT_THAT(Ids(Mine().Friends()), ElementsAre(2, 3, 1));
    Whisper(1, 0, "hello");
    EXPECT_THAT(Ids(Mine().Friends()), ElementsAre(1, 2, 3));
}

TEST_F(Friends, KeepTheirTalkWhenTheyChangeTheList) {
    Know({}, {Somebody(5)});
    Whisper(5, 0, "hello");
    EXPECT_TRUE(FriendController::HasUnread(Mine().Contacts()));
    Add(FDListType::FdFriend, Somebody(5));
    EXPECT_THAT(Ids(Mine().Friends()), ElementsAre(5));
    EXPECT_THAT(Ids(Mine().Contacts()), IsEmpty());
    EXPECT_EQ(LinesWith(5), 1u);
    EXPECT_FALSE(FriendController::HasUnread(Mine().Friends()));
    for (size_t line = 0; line <= FriendController::kMostLines; ++line) Whisper(5, 0, "again");
    EXPECT_EQ(LinesWith(5), FriendController::kMostLines);
}

TEST_F(Friends, KeepTheirTalkOverABreakOfTheLine) {
    const auto reset = [](bool isInGame) {
        ReconnectHelper::IsInGame = isInGame;
        Mine().Reset();
        ReconnectHelper::IsInGame = false;
        Know({Somebody(1)}, {Somebody(5)});
    };
    Know({Somebody(1)}, {Somebody(5)});
    Whisper(1, 0, "hello");
    Whisper(5, 0, "hello");
    reset(true);
    EXPECT_EQ(LinesWith(1), 1u);
    EXPECT_EQ(LinesWith(5), 1u);
    EXPECT_TRUE(FriendController::HasUnread(Mine().Friends()));
    reset(false);  // the player leaves the game
    EXPECT_EQ(LinesWith(1), 0u);
}

TEST_F(Friends, AreHeardWhenStrangersAreNot) {
    Know({Somebody(1)}, {Somebody(5)});
    Say<L2C_SettingInfoCommand>([](auto& reply) { reply.ChatSetting = std::make_shared<Msg::ChatSetting>(); });
    Whisper(1, 0, "a friend");
    Whisper(5, 0, "a stranger");
    EXPECT_EQ(LinesWith(1), 1u);
    EXPECT_EQ(LinesWith(5), 0u);
}

// The server may confirm a new contact before it sends his record: even then the talk is with him, not with the first
// friend.
TEST_F(Friends, TalkWithTheOneWhoWasMeant) {
    Enter(60);
    Connect();
    Know({Somebody(1), Somebody(2)});
    EXPECT_FALSE(Mine().ReqAddContact(7, "P7", 7, 1010));
    Hear<FriendWndEvent::AddContactEvent>("contact");
    Say<L2C_AddContactCommand>();
    EXPECT_THAT(Heard(), ElementsAre("contact"));
    Mine().SetChatObject(7);
    const FriendWnd* window = Open<FriendWnd>(0);
    ASSERT_TRUE(Until([&] { return window->CurrentChildWnd()->IsVisible(); }));
    EXPECT_EQ(Mine().ChatObject(), 7);
    Add(FDListType::FdContact, Somebody(7));
    Frame();
    EXPECT_EQ(Mine().ChatObject(), 7);
    Game::WindowsMgr().CloseWindow<FriendWnd>();
    EXPECT_EQ(Mine().ChatObject(), 0);
}

// Words that the player is writing to a former friend must not go to the next one.
TEST_F(Friends, EndATalkWithTheirFriendship) {
    const auto end = [](int64_t player) {
        Say<L2C_FriendDataDelCommand>([=](auto& push) {
            push.FdlType = FDListType::FdFriend;
            push.PlayerId = player;
            push.State = player == 2;  // the second one ends the friendship himself
        });
        Frame();
    };
    Enter(60);
    Connect();
    Know({Somebody(1), Somebody(2)});
    const FriendWnd* window = Open<FriendWnd>(0);
    ASSERT_TRUE(Until([&] { return window->CurrentChildWnd()->IsVisible(); }));
    engine::Node* page = window->CurrentChildWnd()->gameObject();
    ASSERT_EQ(Mine().ChatObject(), 1);
    end(1);
    EXPECT_EQ(Mine().ChatObject(), 0);
    EXPECT_FALSE(page->Find("ChatInfo")->ActiveSelf());
    EXPECT_FALSE(page->Find("NoFriend")->ActiveSelf());
    EXPECT_THAT(Tips(), ElementsAre("您已删除好友P1！"));
    end(2);
    EXPECT_THAT(Tips(), ElementsAre("P2已与您解除好友关系！"));
    EXPECT_TRUE(page->Find("NoFriend")->ActiveSelf());
}

// An update names one thing: the others stay as they were.
TEST_F(Friends, AreShownAsTheyAreNow) {
    using Msg::FDType;
    Know({Somebody(4), Somebody(5)});
    const auto tell = [](FDType type, const std::function<void(Msg::L2C_FriendDataUpdate&)>& fill) {
        Say<L2C_FriendDataUpdateCommand>([&](auto& update) {
            update.FdType = type;
            update.PlayerId = 5;
            fill(update);
        });
    };
    tell(FDType::LevelChange, [](auto& update) { update.Level = 31; });
    tell(FDType::FightVal, [](auto& update) { update.FightVal = 900; });
    tell(FDType::GuildChange, [](auto& update) { update.GuildName = "守钟人"; });
    tell(FDType::NameChange, [](auto& update) { update.Name = "小满"; });
    tell(FDType::TransferChange, [](auto& update) { update.RoleId = 1020; });
    tell(FDType::OnlineState, [](auto& update) { update.OfflineTime = 77; });
    const auto friendIs = [](int64_t id) {
        const auto& one = *Mine().GetFriendPlayer(id)->mPlayerBaseData;
        return engine::Format("{0} {1} {2} {3} {4} {5} {6}", one.Name, one.Level, one.FightVal, one.GuildName,
                              one.RoleId, one.Online ? "online" : "offline", one.OfflineTime);
    };
    EXPECT_EQ(friendIs(5), "小满 31 900 守钟人 1020 offline 77");
    EXPECT_EQ(friendIs(4), "P4 0 0  1010 online 0");
}

TEST_F(Friends, AreToldWhyTheyCannotBeAsked) {
    using Msg::ErrorCode;
    Say<L2C_AskBeFriendCommand>([](auto& reply) { reply.RetCode = static_cast<int>(ErrorCode::FriendLimitOther); });
    EXPECT_THAT(Tips(), ElementsAre("对方的好友数量已达上限！"));
    Say<L2C_ViewPlayerDataCommand>([](auto& reply) { reply.RetCode = 1; });
    EXPECT_FALSE(Shown<CheckRoleWnd>());
    Say<L2C_ViewPlayerDataCommand>([](auto& reply) { reply.OtherPlayerBaseData = Somebody(3); });
    EXPECT_TRUE(Shown<CheckRoleWnd>());
}

// Rankings also list the player: he can look at himself, but neither befriend himself nor talk to himself.
TEST_F(Friends, CanBeMadeOfOthersOnly) {
    Enter(30, [](auto& character) {
        character.PlayerId = 1;
        character.FightVal = 500;
    });
    for (const int64_t id : {1, 3}) {
        Say<L2C_ViewPlayerDataCommand>([id](auto& reply) {
            reply.OtherPlayerBaseData = Somebody(id);
            reply.OtherPlayerBaseData->FightVal = 700;
        });
        auto* window = Game::WindowsMgr().FindWindow<CheckRoleWnd>();
        ASSERT_TRUE(window && Until([&] { return window->IsVisible() && !window->IsLoading(); }));
        EXPECT_EQ(TextOf(window, "FightText"), "700");
        for (const char* button : {"FriBtn", "SendBtn"})
            EXPECT_EQ(window->gameObject()->Find(button)->ActiveSelf(), id != 1) << button;
        window->Close();
    }
}

}  // namespace

}  // namespace VurHotfixRunTime
