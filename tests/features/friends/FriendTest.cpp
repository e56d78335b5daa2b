#include "clock/HeartBeatController.h"
#include "engine/Format.h"
#include "engine/ui/Controls.h"
#include "engine/ui/RecyclingList.h"
#include "features/FeatureFixture.h"
#include "features/Items.h"
#include "features/character/CharacterDataController.h"
#include "features/chat/ChatEvent.h"
#include "features/friends/ChatInfoWnd.h"
#include "features/friends/CheckRoleWnd.h"
#include "features/friends/FriendController.h"
#include "features/friends/FriendWnd.h"
#include "features/friends/FriendWndEvent.h"
#include "features/remind/RemindController.h"
#include "framework/Records.h"
#include "login/ReconnectHelper.h"
#include "protocol/ChatCommands.h"
#include "protocol/ErrorCode.h"
#include "protocol/FriendCommands.h"
#include "protocol/NewTeamCommands.h"
#include "protocol/SettingCommands.h"
#include "protocol/TaskCommands.h"
#include "scenes/procedures/SceneController.h"
#include "support/Answers.h"
#include "support/Seen.h"
#include "ui/shared/JumpWndHelper.h"

namespace VurHotfixRunTime {

namespace {

using Msg::FDListType;
using testing::ElementsAre;
using testing::HasSubstr;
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
    static engine::Node* Row(engine::Node* page, const char* list, int index) {
        return page->Find(list)->Get<engine::RecyclingList>()->CellAt(index);
    }
    // Opens a page of the window of friends.
    static engine::Node* OpenPage(int tab) {
        const auto* page = Open<FriendWnd>(tab)->CurrentChildWnd();
        EXPECT_TRUE(page && Until([&] { return page->IsVisible() && !page->IsLoading(); }));
        Frame();
        return page->gameObject();
    }
    // Returns the buttons that a row offers.
    static std::vector<std::string> ButtonsOf(engine::Node* row) {
        std::vector<std::string> shown;
        for (const auto& button : row->Find("Btn")->Children())
            if (button->ActiveSelf()) shown.push_back(button->Name());
        return shown;
    }
    // Shows another player's window, and returns its view.
    static engine::Node* LookAt(const Player& player, const std::function<void(Msg::L2C_ViewPlayerData&)>& fill = {}) {
        Game::WindowsMgr().CloseWindow<CheckRoleWnd>();
        Say<L2C_ViewPlayerDataCommand>([&](auto& reply) {
            reply.OtherPlayerBaseData = player;
            if (fill) fill(reply);
        });
        const auto* window = Game::WindowsMgr().FindWindow<CheckRoleWnd>();
        EXPECT_TRUE(window && Until([&] { return window->IsVisible() && !window->IsLoading(); }));
        ComeToRest();
        return window->gameObject();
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
    ASSERT_TRUE(Until([&] { return window->CurrentChildWnd() && window->CurrentChildWnd()->IsVisible(); }));
    EXPECT_EQ(Mine().ChatObject(), 7);
    Add(FDListType::FdContact, Somebody(7));
    Frame();
    EXPECT_EQ(Mine().ChatObject(), 7);
    Game::WindowsMgr().CloseWindow<FriendWnd>();
    EXPECT_EQ(Mine().ChatObject(), 0);
}

TEST_F(Friends, AreListedWithWhatThePlayerCanDo) {
    Enter(60, [](auto& character) { character.GuideFlag = -1; });
    Connect();
    Say<L2C_RspTaskListCommand>();  // no main task is left: every feature is unlocked
    Know({Somebody(1), Somebody(2, false)});
    engine::Node* page = OpenPage(0);
    EXPECT_EQ(Reads(page), "好友 联系人 2/50 P1 在线 P2 离线 P1 说点什么…… 发送");
    EXPECT_FALSE(IsGrey(Row(page, "FriendView", 0)->Find("Farm")));
    engine::Node* second = Row(page, "FriendView", 1);
    EXPECT_THAT(ButtonsOf(second), ElementsAre("CheckInfo", "Farm", "Del"));
    Say<L2C_FriendDataUpdateCommand>([](auto& update) {
        update.FdType = Msg::FDType::OnlineState;
        update.PlayerId = 2;
        update.Online = true;
    });
    EXPECT_THAT(Reads(second), HasSubstr("在线"));
    static int64_t sVisited;
    const Answers visit(Features::VisitFarm, [](int64_t player) { sVisited = player; });
    Game::Get<SceneController>().SceneID = EProcedureType::House;
    Click(second->Find("Farm"));
    EXPECT_EQ(sVisited, 2);
    Click(second->Find("Del"));
    EXPECT_THAT(SayYes(), HasSubstr("P2"));
    EXPECT_EQ(Asked<C2L_DelFriendCommand>().PlayerId, 2);
}

// Both tabs follow what is said: who is in them, with whom the player talks, and where he has not read yet.
TEST_F(Friends, AreMarkedUntilTheirWordsAreRead) {
    Enter(60, [](auto& character) { character.GuideFlag = -1; });
    Connect();
    Say<L2C_RspTaskListCommand>();  // no main task is left: every feature is unlocked
    Know({Somebody(1), Somebody(2)}, {Somebody(5)});
    engine::Node* page = OpenPage(0);
    engine::Node* tabs = page->Find("Bg")->Find("Tag");
    const auto unread = [&] {
        std::vector<std::string> places;
        for (size_t tab = 0; tab < 2; ++tab)
            if (Sees(tabs->Child(tab), "Alert")) places.push_back("tab " + std::to_string(tab));
        for (int row = 0; row < 2; ++row)
            if (engine::Node* one = Row(page, "FriendView", row); one && Sees(one, "Alert"))
                places.push_back(TextOf(one, "NameText"));
        if (Game::Get<RemindController>().GetRemindState(Build_Bubble::Friend, Build_Child::Subset_0))
            places.push_back("town");
        return places;
    };
    const auto chosen = [&] {
        std::string names;
        for (int row = 0; row < 2; ++row)
            if (Sees(Row(page, "FriendView", row), "SelectBg"))
                names += TextOf(Row(page, "FriendView", row), "NameText");
        return names;
    };
    EXPECT_THAT(unread(), IsEmpty());
    EXPECT_EQ(chosen(), "P1");
    Game::Get<HeartBeatController>().ResetGameTime(1'000'000);
    Whisper(1, 0, "to me");
    Game::Get<HeartBeatController>().ResetGameTime(2'000'000);
    Whisper(2, 0, "to me as well");
    Frame();
    EXPECT_EQ(page->Find("Scroll View")->Get<engine::RecyclingList>()->Count(), 1);
    EXPECT_THAT(unread(), ElementsAre("tab 0", "P2", "town"));
    EXPECT_EQ(TextOf(page, "PartnerText"), "P1");
    Click(Row(page, "FriendView", 0));  // who wrote last stands first
    EXPECT_EQ(TextOf(page, "PartnerText"), "P2");
    EXPECT_EQ(chosen(), "P2");
    EXPECT_THAT(unread(), IsEmpty());

    Whisper(5, 0, "a stranger");
    EXPECT_THAT(unread(), ElementsAre("tab 1", "town"));
    Click(tabs->Child(1));
    Asked<C2L_FriendContactListCommand>();
    EXPECT_EQ(Reads(page), "好友 联系人 1/20 P5 在线 P5 a\u00A0stranger 说点什么…… 发送");
    EXPECT_THAT(ButtonsOf(Row(page, "FriendView", 0)), ElementsAre("CheckInfo", "Add"));
    EXPECT_THAT(unread(), IsEmpty());
    Click(Row(page, "FriendView", 0)->Find("Add"));
    EXPECT_EQ(Asked<C2L_AskBeFriendCommand>().PlayerId, 5);
    Add(FDListType::FdFriend, Somebody(5));
    EXPECT_THAT(Tips(), ElementsAre("P5成为了您的好友！"));
    Know({Somebody(1)}, {});
    Click(tabs->Child(0));
    Click(tabs->Child(1));
    EXPECT_EQ(Reads(page), "好友 联系人 0/20 还没有说过话的人");
}

TEST_F(Friends, AreSoughtAndAsked) {
    Enter(60, [](auto& character) {
        character.Uid = 10'001;
        character.GuideFlag = -1;
    });
    Connect();
    Know({Somebody(1)});
    engine::Node* page = OpenPage(1);
    Asked<C2L_FriendRecommendCommand>();
    EXPECT_EQ(Reads(page), "好友申请 没有新的申请 我的编号 10001 请输入玩家名字 切换 搜索");
    Say<L2C_FriendRecommendCommand>([](auto& reply) { reply.FList = {Somebody(1), Somebody(3, false)}; });
    engine::Node* found = page->Find("Found")->Find("Content");
    EXPECT_EQ(Reads(found), "P1 在线 查看 P3 离线 查看 加好友");
    Click(found->Child(1)->Find("Add"));
    EXPECT_EQ(Asked<C2L_AskBeFriendCommand>().PlayerId, 3);
    Say<L2C_AskBeFriendCommand>();
    EXPECT_THAT(Tips(), ElementsAre("好友申请已发送！"));
    Click(found->Child(1)->Find("CheckInfo"));
    EXPECT_EQ(Asked<C2L_ViewPlayerDataCommand>().PlayerId, 3);
    Add(FDListType::FdFriend, Somebody(3));
    EXPECT_FALSE(found->Child(1)->Find("Add")->ActiveSelf()) << "he has agreed";
    Tips();
    Say<L2C_SearchFriendCommand>([](auto& reply) { reply.RetCode = static_cast<int>(Msg::ErrorCode::PlayerNotExist); });
    EXPECT_THAT(Tips(), ElementsAre("没有找到该玩家！"));
    EXPECT_TRUE(page->Find("Nobody")->ActiveSelf());

    auto* input = page->Find<engine::InputField>("InputField");
    input->SetText("白露");
    Click(page->Find("Button_Send"));
    EXPECT_EQ(Asked<C2L_SearchFriendCommand>().Name, "白露");
    Click(page->Find("Button_Switch"));
    EXPECT_EQ(input->Value() + TextOf(input->node(), "Placeholder"), "请输入玩家ID");
    input->SetText("77");
    Click(page->Find("Button_Send"));
    EXPECT_EQ(Asked<C2L_SearchFriendCommand>().Uid, 77);
}

TEST_F(Friends, AreAcceptedOrRefused) {
    Enter(60, [](auto& character) { character.GuideFlag = -1; });
    Connect();
    engine::Node* page = OpenPage(1);
    Asked<C2L_FriendRecommendCommand>();
    const auto isCalled = [] {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::Friend, Build_Child::Subset_1);
    };
    engine::Node* tabs = Game::WindowsMgr().FindWindow<FriendWnd>()->gameObject()->Find("CC/Tag");
    for (const int64_t id : {8, 9}) Add(FDListType::FdApply, Somebody(id));
    EXPECT_TRUE(isCalled());
    EXPECT_TRUE(!Sees(tabs->Child(0), "Alert") && Sees(tabs->Child(1), "Alert"));
    EXPECT_EQ(Reads(page->Find("FriendList")), "P8 在线 P9 在线");
    EXPECT_FALSE(page->Find("NoFriend")->ActiveSelf());
    for (const auto& [button, id] : {std::pair("Refuse", 8), {"Agree", 9}}) {
        Click(Row(page, "FriendList", 0)->Find(button));
        const auto answer = Asked<C2L_AgreeBeFriendCommand>();
        EXPECT_EQ(std::pair(answer.PlayerId, answer.AgreeFlag), std::pair(int64_t{id}, id == 9));
        Say<L2C_AgreeBeFriendCommand>();
        Say<L2C_FriendDataDelCommand>([id = id](auto& push) {
            push.FdlType = FDListType::FdApply;
            push.PlayerId = id;
        });
    }
    EXPECT_FALSE(isCalled());
    EXPECT_TRUE(page->Find("NoFriend")->ActiveSelf());
}

// The card beside a speaker's portrait offers only what the player can do with him.
TEST_F(Friends, AreMadeInTheChat) {
    Enter(60, [](auto& character) { character.PlayerId = 100; });
    Connect();
    Know({Somebody(1)});
    Game::Get<SceneController>().SceneID = EProcedureType::House;
    Say<L2C_TeamJudgeInfoCommand>([](auto& room) {
        room.TeamId = 3;
        room.CheckPoint = 1031;  // its players need level 4
        room.LeaderId = 100;
        auto& member = Records::Add(room.TeamMember);
        member.IsHuman = true;
        member.MemberId = 100;
        member.RoleId = 1010;
    });
    const auto speaker = [](int64_t id, int level) {
        Msg::L2C_ChatBroadcast line;
        line.PlayerId = id;
        line.Uid = static_cast<int>(id) + 1000;
        line.RoleId = 1010;
        line.Name = "P" + std::to_string(id);
        line.Lv = level;
        return ChatMessage::Of(line);
    };
    ChatInfoWnd* card = nullptr;
    const auto show = [&](int64_t id, int level) {
        engine::Node* portrait = engine::Node::Create("portrait", screen);
        portrait->Add<engine::RectTransform>()->SetAnchoredPosition({id == 1 ? -400.0f : 200.0f, 0});
        card = Open<ChatInfoWnd>(speaker(id, level), portrait);
        EXPECT_EQ(card->gameObject()->Find("Tips")->Position().x < 0, id == 1) << "it stands beside the portrait";
        return Reads(card->gameObject());
    };
    EXPECT_EQ(show(1, 30), "P1 查看 私聊 邀请组队");
    card->Close();
    EXPECT_EQ(show(3, 3), "P3 查看 加为好友 私聊");
    card->Close();
    EXPECT_EQ(show(3, 30), "P3 查看 加为好友 私聊 邀请组队");
    Click(card->gameObject()->Find("Button_Team"));
    EXPECT_THAT(Asked<C2L_TeamJudgeAskCommand>().PlayerIdList, ElementsAre(3));
    EXPECT_FALSE(card->IsVisible());
    show(3, 30);
    Click(card->gameObject()->Find("Button_Info"));
    EXPECT_EQ(Asked<C2L_ViewPlayerDataCommand>().PlayerId, 3);
    show(3, 30);
    Click(card->gameObject()->Find("Button_AddFri"));
    EXPECT_EQ(Asked<C2L_AskBeFriendCommand>().PlayerId, 3);
    EXPECT_FALSE(card->IsVisible());
    show(3, 30);
    Click(card->gameObject()->Find("Button_Chat"));
    const auto request = Asked<C2L_AddContactCommand>();
    EXPECT_EQ(engine::Format("{0} {1} {2} {3}", request.PlayerId, request.Name, request.Uid, request.RoleId),
              "3 P3 1003 1010");
    Add(FDListType::FdContact, Somebody(3));
    EXPECT_THAT(Ids(Mine().Contacts()), ElementsAre(3));
    Say<L2C_AddContactCommand>();
    EXPECT_EQ(Mine().ChatObject(), 3);
    EXPECT_FALSE(card->IsVisible());
    EXPECT_TRUE(Shown<FriendWnd>());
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
    Enter(60, [](auto& character) { character.GuideFlag = -1; });
    Connect();
    Know({Somebody(1), Somebody(2)});
    const FriendWnd* window = Open<FriendWnd>(0);
    ASSERT_TRUE(Until([&] { return window->CurrentChildWnd() && window->CurrentChildWnd()->IsVisible(); }));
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
    Click(page->Find("NoFriend")->Find("Button_Send"));
    EXPECT_TRUE(Until([&] { return window->CurrentTabIndex() == FriendWnd::Add; })) << "he can look for others";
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
    for (const auto& [code, text] : {std::pair(ErrorCode::FriendLimitOther, "对方的好友数量已达上限！"),
                                     {ErrorCode::FriendLimitSelf, "您的好友数量已达上限！"},
                                     {ErrorCode::FriendApplyExist, "已发送过好友申请，请等待对方回应！"},
                                     {ErrorCode::FriendExist, "对方已经是您的好友！"}}) {
        Say<L2C_AskBeFriendCommand>([&, code = code](auto& reply) { reply.RetCode = static_cast<int>(code); });
        EXPECT_THAT(Tips(), ElementsAre(text));
    }
    for (const auto& [code, text] : {std::pair(ErrorCode::FriendLimitOther, "对方好友已满，无法添加！"),
                                     {ErrorCode::FriendLimitSelf, "好友数量已达上限，无法添加！"}}) {
        Say<L2C_AgreeBeFriendCommand>([&, code = code](auto& reply) { reply.RetCode = static_cast<int>(code); });
        EXPECT_THAT(Tips(), ElementsAre(text));
    }
    Say<L2C_ViewPlayerDataCommand>([](auto& reply) { reply.RetCode = 1; });
    EXPECT_FALSE(Shown<CheckRoleWnd>());
    Say<L2C_ViewPlayerDataCommand>([](auto& reply) { reply.OtherPlayerBaseData = Somebody(3); });
    EXPECT_TRUE(Shown<CheckRoleWnd>());
}

// Rankings also list the player: he can look at himself, but neither befriend himself nor talk to himself.
TEST_F(Friends, CanBeMadeOfOthersOnly) {
    Enter(30, [](auto& character) { character.PlayerId = 1; });
    Know({Somebody(4)});
    for (const auto& [id, buttons] : {std::pair(1, ""), {3, "FriBtn SendBtn"}, {4, "FriBtn SendBtn"}})
        EXPECT_EQ(Marks(LookAt(Somebody(id)), {"FriBtn", "SendBtn"}), buttons) << id;
    Click(Game::WindowsMgr().FindWindow<CheckRoleWnd>()->gameObject()->Find("FriBtn"));
    EXPECT_THAT(Tips(), ElementsAre("对方已经是您的好友！"));
}

// The window shows one player after the other, each with his own values, figure and equipment.
TEST_F(Friends, AreSeenAsTheyLook) {
    Enter(30, [](auto& character) {
        character.PlayerId = 1;
        character.FightVal = 500;
    });
    for (const auto& [id, role, health] : {std::tuple(1, 1010, 10), {3, 1020, 30}}) {
        const Player player = Somebody(id);
        player->FightVal = 700;
        player->RoleId = role;
        engine::Node* view = LookAt(player, [health = health](auto& reply) {
            reply.Info = {Slot(4, Equipment(202300, 6))};
            reply.UnitAttr = std::make_shared<Msg::UnitAttr>();
            reply.UnitAttr->MaxHp = 100;
            reply.UnitAttr->Hp = static_cast<uint32_t>(health);
            reply.UnitAttr->Defense = static_cast<uint32_t>(health + 1);
        });
        EXPECT_EQ(TextOf(view, "FightText"), "700");
        EXPECT_THAT(Reads(view->Find("Player")), HasSubstr(engine::Format("生命 {0}/100 ", health)));
        EXPECT_THAT(Reads(view->Find("Player")), HasSubstr(engine::Format("防御 {0} ", health + 1)));
        std::string figure;
        for (const auto& one : view->Find("Scaler")->Children()) figure += one->Name();
        EXPECT_EQ(figure, std::to_string(role));
        EXPECT_FALSE(Sees(view->Find("Equip")->Find("2"), "PartName")) << "his hat takes the name's place";
    }
}

}  // namespace

}  // namespace VurHotfixRunTime
