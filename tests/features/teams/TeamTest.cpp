#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/Followers.h"
#include "features/character/CharacterDataController.h"
#include "features/chat/ChatController.h"
#include "features/tasks/TaskEvent.h"
#include "features/teams/QuickMatchWnd.h"
#include "features/teams/TeamCheckInfoWnd.h"
#include "features/teams/TeamController.h"
#include "features/teams/TeamDungeon.h"
#include "features/teams/TeamInfoWnd.h"
#include "features/teams/TeamInviteWnd.h"
#include "features/teams/TeamMessageWnd.h"
#include "features/teams/TeamWnd.h"
#include "framework/Records.h"
#include "framework/commands/Requests.h"
#include "login/ReconnectHelper.h"
#include "protocol/BagCommands.h"
#include "protocol/ChapterCommands.h"
#include "protocol/ChatCommands.h"
#include "protocol/ErrorCode.h"
#include "protocol/FriendCommands.h"
#include "protocol/Items.h"
#include "protocol/NewTeamCommands.h"
#include "scenes/procedures/SceneController.h"
#include "support/Answers.h"
#include "support/Seen.h"
#include "tables/catalogue/Battles.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/shared/OwnedEvent.h"
#include "ui/widgets/TextColorHelper.h"

namespace VurHotfixRunTime {

namespace {

using Msg::TeamJudgeUpdateType;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr int64_t kMe = 7;
constexpr int kDungeon = 1031, kBoss = 5501, kRealm = 1013, kMap = 11001;  // ids of the sample tables

class Teams : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Enter(20, [](auto& character) { character.PlayerId = kMe; });
        Game::Get<SceneController>().SceneID = EProcedureType::House;
    }
    static TeamController& Mine() { return Game::Get<TeamController>(); }
    static MessageBoxWnd& Box() { return *Game::WindowsMgr().FindWindow<MessageBoxWnd>(); }
    static std::string Question() { return Box().IsVisible() ? TextOf(Box().gameObject(), "Text_Content") : ""; }

    static std::shared_ptr<Msg::TeamJudgeMember> Member(int64_t id, int seat) {
        auto member = std::make_shared<Msg::TeamJudgeMember>();
        member->IsHuman = true;
        member->MemberId = id;
        member->MemberName = "<b>" + std::to_string(id);
        member->RoleId = 1010;
        member->Index = seat;
        return member;
    }
    static void Room(int battle, int64_t leader, const std::vector<std::pair<int64_t, int>>& members) {
        Say<L2C_TeamJudgeInfoCommand>([&](auto& room) {
            room.TeamId = 3;
            room.CheckPoint = battle;
            room.LeaderId = leader;
            for (const auto& [id, seat] : members) room.TeamMember.push_back(Member(id, seat));
        });
        Until([] { return !Game::WindowsMgr().FindWindow<TeamMessageWnd>()->IsLoading(); });
    }
    static void Update(TeamJudgeUpdateType type, const std::function<void(Msg::L2C_TeamJudgeInfoUpdate&)>& fill = {}) {
        Say<L2C_TeamJudgeInfoUpdateCommand>([&](auto& update) {
            update.Type = type;
            if (fill) fill(update);
        });
    }
    static void Lead(int64_t leader) {
        Update(TeamJudgeUpdateType::UpdLeaderid, [=](auto& update) { update.LeaderId = leader; });
    }
    // Gives the third seat to a follower of another player.
    static void SeatFollower() {
        Update(TeamJudgeUpdateType::AddMember, [](auto& update) {
            update.Member = Member(102, 2);
            update.Member->IsHuman = false;
            update.Member->RoleId = 2001;
            update.Member->Pressure = 12;
            update.Member->Satiation = 70;
            update.Member->MemberLv = 9;
        });
    }
    // Returns the room's window once it has grown to its full size.
    static engine::Node* RoomWindow() {
        ComeToRest();
        return Game::WindowsMgr().FindWindow<TeamMessageWnd>()->gameObject();
    }
    static void EmptyPack() {
        Say<C2L_RspBagCommand>([](auto& reply) {
            reply.BagTag = Msg::BagTag::Pack;
            reply.Bag = std::make_shared<Msg::Bag>();
        });
    }
    // Opens the hall, which asks for everybody's teams.
    TeamWnd* OpenHall() {
        auto* hall = Open<TeamWnd>();
        EXPECT_TRUE(Until([hall] { return hall->CurrentChildWnd() && hall->CurrentChildWnd()->IsVisible(); }));
        EXPECT_EQ(Asked<C2L_TeamJudgeListCommand>().CheckPoint, -1);
        return hall;
    }
    // Touches the hall's first chapter, and waits until its missions are unfolded.
    static void TouchChapter(engine::Node* page) {
        Click(page->Find("Content")->Child(0)->Find("Info"));
        for (int frame = 0; frame < 5; ++frame) Frame(0.1f);
    }
    // Returns the places of those missions in the hall that have this mark.
    static std::vector<size_t> Marked(engine::Node* page, const char* mark) {
        std::vector<size_t> marked;
        const engine::Node* missions = page->Find("MissionRes");
        for (size_t row = 0; row < missions->ChildCount(); ++row)
            if (Sees(missions->Child(row), mark)) marked.push_back(row);
        return marked;
    }
    // Lists three teams: for a map, for a battle that is no dungeon, and for a dungeon.
    static void TellTeams() {
        Say<L2C_TeamJudgeListCommand>([](auto& list) {
            for (const int battle : {kMap, 100, kDungeon}) {
                auto& team = *list.Infos.emplace_back(std::make_shared<Msg::TeamJudgeListInfo>());
                team.CheckPoint = team.TeamId = battle;
                team.Num = 2;
                team.Plv = 42;
                team.Name = "<b>白露";
            }
        });
    }
    static std::string Seats() {
        std::string seats;
        for (int seat = 0; seat < TeamController::kSeats; ++seat) {
            const auto member = Mine().GetMember(seat);
            seats += member ? std::to_string(member->MemberId) : "-";
        }
        return seats;
    }
};

TEST_F(Teams, ChangeAsTheServerSays) {
    EXPECT_TRUE(Mine().TeamState());
    EXPECT_FALSE(Mine().InviteState(99));
    Room(kDungeon, kMe, {{kMe, 0}, {8, 3}});
    EXPECT_EQ(Seats(), "7--8");
    EXPECT_EQ(Mine().EmptyPosion(), 1);
    EXPECT_TRUE(Mine().InviteState(4));
    EXPECT_FALSE(Mine().InviteState(3));
    Update(TeamJudgeUpdateType::AddMember, [](auto& update) { update.Member = Member(9, 1); });
    Update(TeamJudgeUpdateType::AddMember, [](auto&) {});  // names no member
    Update(TeamJudgeUpdateType::UpdSatiation, [](auto& update) {
        update.Pidx = 1;
        update.Sidx = 3;
        update.Satiation = 40;
    });
    EXPECT_EQ(Mine().Find(9)->Satiation, 40);
    Update(TeamJudgeUpdateType::UpdMember, [](auto& update) {
        update.Member = Member(9, 1);
        update.Member->MemberLv = 21;
    });
    EXPECT_EQ(Mine().Find(9)->MemberLv, 21);
    EXPECT_FALSE(Mine().CheckAlone());
    EXPECT_THAT(Tips(), ElementsAre("组队中无法进行该操作！"));
    Update(TeamJudgeUpdateType::DelMember, [](auto& update) { update.Index = {3, 1}; });
    EXPECT_EQ(Seats(), "7---");
    Update(TeamJudgeUpdateType::UpdBekick, [](auto& update) { update.RetCode = 1; });
    EXPECT_FALSE(Mine().TeamState());

    Room(kDungeon, 8, {{8, 2}, {kMe, 1}});  // another room: nobody of the old one remains
    EXPECT_EQ(Seats(), "-78-");
    Update(TeamJudgeUpdateType::UpdBekick);
    EXPECT_THAT(Tips(), ElementsAre("您已被移出队伍！"));
    EXPECT_TRUE(Mine().TeamState());
    EXPECT_FALSE(Game::WindowsMgr().FindWindow<TeamMessageWnd>()->IsVisible());
}

TEST_F(Teams, ShowWhoSitsInTheirRoom) {
    Room(kDungeon, 8, {{8, 0}, {kMe, 1}});
    engine::Node* room = RoomWindow();
    const auto seat = [room](size_t index) { return room->Find("Players")->Child(index); };
    const auto marks = [&](size_t index) {
        return Marks(seat(index), {"Info", "AddBtn", "TeamLeader", "Ready", "Inheritor_Bg"});
    };
    EXPECT_THAT(Texts(room->Find("TeamTitle")), ElementsAre("沉钟之下", "石阶·协力"));
    EXPECT_THAT(Texts(room->Find("Players")), ElementsAre(HasSubstr("b>8"), "Lv0", "压力：0", "饱食度：0",
                                                          HasSubstr("b>7"), "Lv0", "压力：0", "饱食度：0"));
    EXPECT_EQ(marks(0), "Info TeamLeader");
    EXPECT_EQ(marks(1), "Info");
    EXPECT_EQ(marks(2), "AddBtn");
    const auto colour = [&](size_t index) { return seat(index)->Find<engine::Text>("PlayerName")->color; };
    EXPECT_EQ(colour(0), TextColorHelper::GetColour(Colours::Team_OtherName));
    EXPECT_EQ(colour(1), TextColorHelper::GetColour(Colours::Team_MyName));

    SeatFollower();
    Update(TeamJudgeUpdateType::UpdPressure, [](auto& update) {
        update.Pidx = 2;
        update.Pressure = 15;
    });
    EXPECT_THAT(Texts(seat(2)), ElementsAre("阿灰", "Lv9", "压力：15", "饱食度：70"));
    EXPECT_EQ(Pictures(seat(2), "Player_Icon"), "head_2001");
    EXPECT_EQ(marks(2), "Info");
    Update(TeamJudgeUpdateType::UpdMember, [](auto& update) {
        update.Member = Member(8, 0);
        update.Member->NorAttr = std::make_shared<Msg::NorAttr>();
        update.Member->NorAttr->TransferCount = 1;
    });
    EXPECT_EQ(marks(0), "Info TeamLeader Inheritor_Bg");
    Lead(kMe);
    EXPECT_THAT(Tips(), ElementsAre(HasSubstr("b>7成为了新的队长！")));
    EXPECT_EQ(marks(0), "Info Inheritor_Bg");
    EXPECT_EQ(marks(1), "Info TeamLeader");
}

TEST_F(Teams, ObeyTheirLeaderOnly) {
    Connect();
    Room(kDungeon, 8, {{8, 0}, {kMe, 1}});
    engine::Node* room = RoomWindow();
    const auto seat = [room](size_t index) { return room->Find("Players")->Child(index); };
    const auto buttons = [room] { return Marks(room, {"Button_Match", "Button_Fight", "Button_Cancel"}); };
    EXPECT_EQ(buttons(), "Button_Fight");
    EXPECT_EQ(TextOf(room->Find("Button_Fight"), "Text"), "准备");
    Click(seat(2));
    EXPECT_THAT(Tips(), ElementsAre("您不是队长！"));
    Click(room->Find("RoomState"));
    EXPECT_THAT(Tips(), ElementsAre("您不是队长！"));
    Click(seat(0));
    EXPECT_TRUE(Shown<TeamCheckInfoWnd>()) << "members can look at each other";
    SeatFollower();
    Click(seat(2));
    EXPECT_FALSE(Shown<TeamCheckInfoWnd>()) << "the follower belongs to another one";

    Lead(kMe);
    EXPECT_EQ(buttons(), "Button_Match Button_Fight");
    EXPECT_EQ(TextOf(room->Find("Button_Fight"), "Text"), "开始");
    Click(seat(2));
    const auto* card = Game::WindowsMgr().FindWindow<TeamCheckInfoWnd>();
    ASSERT_TRUE(Until([&] { return card->IsVisible(); }));
    EXPECT_THAT(Texts(card->gameObject()), ElementsAre("移出"));
    Click(card->gameObject()->Find("Button_false1"));
    EXPECT_EQ(Asked<C2L_TeamJudgeKickCommand>().Index, 2) << "nobody asks whether to send a follower away";
    EXPECT_FALSE(card->IsVisible());
    Click(seat(0));
    Click(card->gameObject()->Find("Button_false1"));
    EXPECT_THAT(SayYes(), HasSubstr("b>8移出队伍吗"));
    EXPECT_EQ(Asked<C2L_TeamJudgeKickCommand>().Index, 0);

    Click(room->Find("Button_Match"));
    EXPECT_EQ(Asked<C2L_TeamJudgeMatchCommand>().CheckPoint, kDungeon);
    Click(seat(3));
    EXPECT_TRUE(Shown<TeamInviteWnd>());
    Asked<C2L_TeamJudgeGetFriendCommand>();
}

TEST_F(Teams, ArePrivateIfTheirLeaderWishes) {
    Connect();
    Room(kDungeon, kMe, {{8, 0}, {kMe, 1}});
    engine::Node* room = RoomWindow();
    const auto buttons = [room] { return Marks(room, {"Button_Match", "Button_Fight", "RoomSetting"}); };
    engine::Node* states = room->Find("RoomSetting");
    const auto chosen = [states] {
        return std::pair(states->Child(0)->Find("ActiveObj")->ActiveSelf(),
                         states->Child(1)->Find("ActiveObj")->ActiveSelf());
    };
    Click(room->Find("RoomState"));
    EXPECT_EQ(chosen(), std::pair(true, false));
    Click(states->Child(1));
    EXPECT_EQ(Asked<C2L_TeamJudgeStateChangeCommand>().State, Msg::TeamState::TypePrivate);
    Say<L2C_TeamJudgeStateChangeCommand>([](auto& reply) { reply.State = Msg::TeamState::TypePrivate; });
    EXPECT_EQ(TextOf(room, "RoomName"), "私密");
    EXPECT_EQ(buttons(), "Button_Fight") << "a private room is not offered to others";
    Click(room->Find("RoomState"));
    EXPECT_EQ(chosen(), std::pair(false, true));
    Click(room->Find("RoomState"));
    EXPECT_EQ(buttons(), "Button_Fight");

    Click(room->Find("RoomState"));
    Lead(8);
    EXPECT_EQ(buttons(), "Button_Fight") << "the menu is the leader's";
}

TEST_F(Teams, GoOnInASmallPanel) {
    Room(kDungeon, kMe, {{8, 0}, {kMe, 1}, {9, 2}});
    Click(RoomWindow()->Find("Button_Close"));
    auto* panel = Game::WindowsMgr().FindWindow<TeamInfoWnd>();
    ASSERT_TRUE(panel && Until([&] { return panel->IsVisible(); }));
    const auto members = [panel] {
        size_t members = 0;
        for (const auto& place : panel->gameObject()->Find("Content")->Children())
            members += place->Find("Active")->ActiveSelf();
        return members;
    };
    const auto canStart = [panel] { return panel->gameObject()->Find("Button_Fight")->ActiveSelf(); };
    EXPECT_EQ(members(), 3u);
    EXPECT_TRUE(canStart());
    Lead(8);
    EXPECT_EQ(members(), 3u);
    EXPECT_FALSE(canStart());
    Update(TeamJudgeUpdateType::DelMember, [](auto& update) { update.Index = {2}; });
    EXPECT_EQ(members(), 2u);
    Update(TeamJudgeUpdateType::UpdBekick);
    EXPECT_FALSE(panel->IsVisible());
}

// On a farm, the small panel would cover the first field where it stands in the town.
TEST_F(Teams, LeaveTheFieldsFree) {
    Room(kDungeon, kMe, {{kMe, 0}});
    const auto height = [](EProcedureType scene) {
        Game::Get<SceneController>().SceneID = scene;
        Game::WindowsMgr().CloseWindow<TeamInfoWnd>();
        return Open<TeamInfoWnd>()->gameObject()->Find("QuickTeam")->Rect()->AnchoredPosition().y;
    };
    EXPECT_GT(height(EProcedureType::Farm), height(EProcedureType::House));
}

TEST_F(Teams, NameTheMapThatTheyPlay) {
    Say<L2C_TeamJudgeInfoCommand>([&](auto& room) {
        room.TeamId = 3;
        room.CheckPoint = kMap;
        room.LeaderId = kMe;
        room.TeamMember = {Member(kMe, 0)};
        room.TeamTreasureData = std::make_shared<Msg::TeamTreasureData>();
        room.TeamTreasureData->TreasureQuality = 3;
        room.TeamTreasureData->TreasureLv = 22;
        room.TeamTreasureData->TreasureTag = 1;
    });
    const auto* window = Game::WindowsMgr().FindWindow<TeamMessageWnd>();
    ASSERT_TRUE(Until([&] { return window->IsVisible(); }));
    EXPECT_EQ(TextOf(window, "MissionName"), "<color=#c08cf0>Lv22 丰饶•荒井</color>");
    EXPECT_FALSE(Mine().CanMatch());
    Mine().ReqTeamJudgeChangeLeader(kMe);
    EXPECT_THAT(Tips(), ElementsAre("藏宝图队伍不能更换队长！"));
}

TEST_F(Teams, AreReadyWhenTheirMembersSaySo) {
    Connect();
    Room(kBoss, 8, {{8, 0}, {kMe, 1}});
    engine::Node* room = RoomWindow();
    const auto ready = [](bool isReady) {
        Update(TeamJudgeUpdateType::UpdReady, [isReady](auto& update) {
            update.Idx = 1;
            update.IsReady = isReady;
        });
    };
    const auto marks = [room] { return Marks(room, {"Button_Fight", "Button_Cancel"}); };
    EXPECT_THAT(Texts(room->Find("TeamTitle")), ElementsAre("精英首领", "石雁"));
    Click(room->Find("Button_Fight"));
    EXPECT_TRUE(Asked<C2L_TeamJudgeMatchReadyCommand>().IsReady);
    ready(true);
    EXPECT_EQ(marks(), "Button_Cancel");
    EXPECT_TRUE(room->Find("Players")->Child(1)->Find("Ready")->ActiveSelf());
    for (int frame = 0; frame < 4; ++frame) Frame(0.1f);  // this is no double tap
    Click(room->Find("Button_Cancel"));
    EXPECT_FALSE(Asked<C2L_TeamJudgeMatchReadyCommand>().IsReady);
    ready(false);
    EXPECT_EQ(marks(), "Button_Fight");
    Click(room->Find("Button_LeaveTeam"));
    EXPECT_THAT(Question(), HasSubstr("确定离开队伍吗"));
    Box().OnCancel();

    Click(room->Find("Button_Close"));
    engine::Node* panel = Open<TeamInfoWnd>()->gameObject();
    Lead(kMe);
    Click(panel->Find("Button_Fight"));
    Asked<C2L_TeamJudgeStartGameCommand>();
    Click(panel->Find("Button_Out"));
    EXPECT_THAT(Question(), HasSubstr("队伍将解散"));
    Box().OnCancel();
    Click(panel->Find("Close"));
    EXPECT_TRUE(room->ActiveInHierarchy());
    EXPECT_FALSE(panel->ActiveInHierarchy());
}

TEST_F(Teams, AskTheirLeaderBeforeHeDissolvesThem) {
    Connect();
    const std::tuple<int, int64_t, const char*> cases[]{{kDungeon, kMe, "确定离开队伍吗？"},
                                                        {kBoss, 8, "确定离开队伍吗？"},
                                                        {kBoss, kMe, "您是队长，离开后队伍将解散"}};
    for (const auto& [battle, leader, question] : cases) {
        Room(battle, leader, {{kMe, 0}, {8, 1}});
        Mine().LeaveTeam();
        EXPECT_THAT(Question(), HasSubstr(question));
        Box().OnCancel();
    }
    Say<L2C_RspChatBroadcastCommand>([](auto& line) { line.ChatEnv = Msg::ChatEnv::ChatTeam; });
    Update(TeamJudgeUpdateType::ExitTeam);
    EXPECT_THAT(Game::Get<ChatController>().Messages(ChannelType::Team), IsEmpty()) << "the next team says its own";
}

// Sent again, a request would be refused, although the first one succeeds.
TEST_F(Teams, SendARequestOnceWhateverElseChanges) {
    Connect();
    Room(kDungeon, kMe, {{kMe, 0}, {8, 1}, {9, 2}});
    for (int press = 0; press < 2; ++press) {
        Mine().ReqTeamJudgeKick(9);
        SeatFollower();
    }
    EXPECT_EQ(Asked<C2L_TeamJudgeKickCommand>().Index, 2);
    EXPECT_THAT(Unread(), IsEmpty());
    for (int press = 0; press < 2; ++press) {
        Mine().ReqTeamJudgeChangeLeader(8);
        Update(TeamJudgeUpdateType::UpdPressure);
    }
    EXPECT_EQ(Asked<C2L_TeamJudgeChangeLeaderCommand>().Index, 1);
    EXPECT_THAT(Unread(), IsEmpty());
    Lead(8);
    Lead(kMe);
    Mine().ReqTeamJudgeChangeLeader(8);
    Asked<C2L_TeamJudgeChangeLeaderCommand>();
}

TEST_F(Teams, SeekMembersForFreeSeatsOnly) {
    Room(kDungeon, kMe, {{kMe, 0}, {8, 1}, {9, 2}});
    EXPECT_TRUE(Mine().CanMatch());
    Update(TeamJudgeUpdateType::AddMember, [](auto& update) { update.Member = Member(10, 3); });
    EXPECT_FALSE(Mine().CanMatch());
    Connect();
    Mine().TeamJudge();
    Asked<C2L_TeamJudgeStartGameCommand>();  // a full team sets out without a question
}

TEST_F(Teams, AreFilledWithFollowers) {
    Connect();
    Say<L2C_RetinueListInfoCommand>([](auto& reply) {
        reply.RetinueList = {Follower(101, 2001, 4), Follower(102, 2003, 6)};
    });
    Room(kDungeon, kMe, {{kMe, 0}, {8, 1}});
    engine::Node* window = Open<TeamInviteWnd>()->gameObject();
    Asked<C2L_TeamJudgeGetFriendCommand>();
    const auto hints = [window] { return Marks(window, {"NoFriend", "NoFollow", "PublicRoom"}); };
    EXPECT_EQ(hints(), "NoFriend");
    EXPECT_TRUE(window->Find("Tab")->Child(2)->ActiveSelf());
    Click(window->Find("Tab")->Child(1));
    EXPECT_EQ(hints(), "");
    engine::Node* rows = window->Find("Content");
    EXPECT_THAT(Texts(rows), ElementsAre("柳算盘", "Lv6", "邀请", "阿灰", "Lv4", "邀请"));
    std::vector<std::string> grounds;
    for (const auto& row : rows->Children())
        if (row->ActiveSelf()) grounds.push_back(Pictures(row.get(), "Bg2"));
    EXPECT_THAT(grounds, ElementsAre("talk_bg_3", "talk_bg_2"));
    Click(rows->Child(0)->Find("Add"));
    const auto asked = Asked<C2L_TeamJudgeAddRetinueCommand>();
    EXPECT_EQ(std::pair(asked.RetinueId, asked.Index), std::pair(int64_t{102}, 2));
    Update(TeamJudgeUpdateType::AddMember, [](auto& update) { update.Member = Member(102, 2); });
    EXPECT_THAT(Texts(rows), ElementsAre("阿灰", "Lv4", "邀请"));
    Update(TeamJudgeUpdateType::AddMember, [](auto& update) { update.Member = Member(101, 3); });
    EXPECT_EQ(hints(), "NoFollow");

    Say<L2C_TeamJudgeStateChangeCommand>([](auto& reply) { reply.State = Msg::TeamState::TypePrivate; });
    Game::WindowsMgr().CloseWindow<TeamInviteWnd>();
    Open<TeamInviteWnd>();
    EXPECT_FALSE(window->Find("Tab")->Child(2)->ActiveSelf()) << "a private team is not announced";
    Lead(8);
    EXPECT_FALSE(window->ActiveInHierarchy()) << "only the leader invites";
}

TEST_F(Teams, TellThoseWhoStayWhenTheyEnd) {
    Connect();
    Room(kBoss, 8, {{8, 0}, {kMe, 1}});
    Update(TeamJudgeUpdateType::ExitTeam);
    EXPECT_THAT(Tips(), ElementsAre("该队伍不存在或已解散！"));
    Room(kBoss, 8, {{8, 0}, {kMe, 1}});
    Mine().ReqTeamJudgeExit();
    Update(TeamJudgeUpdateType::UpdReady);  // another player is ready
    Update(TeamJudgeUpdateType::ExitTeam);
    EXPECT_THAT(Tips(), IsEmpty());
}

// Before the server sends a new member the room, it announces him to everybody, also to himself: he ignores this
// notice.
TEST_F(Teams, BeginWithTheRoomWhateverCameBefore) {
    Connect();
    MessageBoxWnd::ShowMsgBox(EStyle::Confirm, "what he was doing");
    Update(TeamJudgeUpdateType::AddMember, [](auto& update) { update.Member = Member(kMe, 1); });
    EXPECT_TRUE(Mine().TeamState());
    Room(kDungeon, 8, {{8, 0}, {kMe, 1}});
    EXPECT_EQ(Question(), "") << "the room lies above it";
    EXPECT_EQ(Seats(), "87--");
}

TEST_F(Teams, SetOutFromTheirRoom) {
    Connect();
    EmptyPack();
    Room(kDungeon, kMe, {{kMe, 0}, {8, 1}});
    Mine().TeamJudge();
    EXPECT_THAT(Question(), HasSubstr("人数未满"));
    Box().OnConfirm();
    EXPECT_THAT(Question(), HasSubstr("没有食物"));
    Box().OnCancel();
    Asked<C2L_SupplementaryFood>();
    Asked<C2L_TeamJudgeStartGameCommand>();

    Room(kBoss, kMe, {{kMe, 0}});  // a team against a boss starts at once
    Mine().TeamJudge();
    Asked<C2L_TeamJudgeStartGameCommand>();
    Mine().ReqTeamJudgeChangeLeader(kMe);
    EXPECT_THAT(Tips(), ElementsAre("首领队伍不能更换队长！"));

    Room(kBoss, 8, {{8, 0}, {kMe, 2}});
    Mine().TeamJudge();
    EXPECT_TRUE(Asked<C2L_TeamJudgeMatchReadyCommand>().IsReady);
    Update(TeamJudgeUpdateType::UpdReady, [](auto& update) {
        update.Idx = 2;
        update.IsReady = true;
    });
    Mine().ReqTeamJudgeMatchReady();
    EXPECT_FALSE(Asked<C2L_TeamJudgeMatchReadyCommand>().IsReady);
    Update(TeamJudgeUpdateType::UpdReady, [](auto& update) { update.Idx = 2; });
    EXPECT_FALSE(Mine().Find(kMe)->IsReady);
}

// After a lost connection the client asks for the room again. If the room is closed by then, no window opens by itself.
TEST_F(Teams, FindTheirRoomAfterABreakOfTheLine) {
    Connect();
    const auto words = [] { return Game::Get<ChatController>().Messages(ChannelType::Team).size(); };
    const auto lose = [this] {
        Room(kDungeon, kMe, {{kMe, 0}, {8, 1}});
        Say<L2C_RspChatBroadcastCommand>([](auto& line) { line.ChatEnv = Msg::ChatEnv::ChatTeam; });
        ReconnectHelper::IsInGame = true;
        Mine().Reset();
        EXPECT_TRUE(Mine().TeamState());
        Mine().FindRoomAgain();
        Asked<C2L_TeamJudgeInfoCommand>();
    };
    const auto hall = [] { return Game::WindowsMgr().FindWindow<TeamWnd>(); };
    lose();
    Room(kDungeon, kMe, {{kMe, 0}, {8, 1}});
    EXPECT_FALSE(Mine().TeamState());
    EXPECT_EQ(words(), 1u);
    lose();
    const auto isGone = [](auto& reply) { reply.IsNotExist = true; };
    Say<L2C_TeamJudgeInfoCommand>(isGone);
    EXPECT_THAT(Tips(), ElementsAre("该队伍不存在或已解散！"));
    EXPECT_EQ(words(), 0u) << "the next team says its own";
    EXPECT_FALSE(hall());
    Mine().ReqTeamJudgeInfo();
    Say<L2C_TeamJudgeInfoCommand>(isGone);
    EXPECT_TRUE(hall());
}

// A second tap before the answer is not sent: the server would refuse it.
TEST_F(Teams, AreAskedForOnceUntilTheServerHasAnswered) {
    Connect();
    for (const int64_t team : {3, 3, 4, 4}) Mine().ReqTeamJudgeApply(team);
    EXPECT_EQ(Asked<C2L_TeamJudgeApplyCommand>().TeamId, 3);
    EXPECT_EQ(Asked<C2L_TeamJudgeApplyCommand>().TeamId, 4);
    Say<L2C_TeamJudgeOptMsgCommand>(
        [](auto& reply) { reply.RetCode = static_cast<int>(Msg::ErrorCode::TeamCountIsFull); });
    Mine().ReqTeamJudgeApply(4);
    EXPECT_EQ(Asked<C2L_TeamJudgeApplyCommand>().TeamId, 4);

    Room(kDungeon, kMe, {{kMe, 0}, {8, 1}});
    for (int tap = 0; tap < 2; ++tap) Mine().ReqTeamJudgeKick(8);
    for (int tap = 0; tap < 2; ++tap) Mine().ReqTeamJudgeExit();
    Update(TeamJudgeUpdateType::ExitTeam);
    for (int tap = 0; tap < 2; ++tap) Mine().ReqTeamJudgeMatch(kDungeon);
    Say<L2C_TeamJudgeMatchInfoCommand>();
    for (int tap = 0; tap < 2; ++tap) Mine().ReqTeamJudgeMatchCancle();
    Asked<C2L_TeamJudgeKickCommand>();
    Asked<C2L_TeamJudgeExitCommand>();
    Asked<C2L_TeamJudgeMatchCommand>();
    Asked<C2L_TeamJudgeMatchCancleCommand>();
    Say<L2C_TeamJudgeMatchCancleCommand>();
    Mine().ReqTeamJudgeInfo();
    Asked<C2L_TeamJudgeInfoCommand>();
}

TEST_F(Teams, ShowTheCardOfAMemberWhileHeIsThere) {
    Room(kDungeon, 8, {{8, 0}, {kMe, 1}, {9, 2}});
    Game::WindowsMgr().ShowWindow<TeamCheckInfoWnd>(9, Game::WindowsMgr().FindWindow<TeamMessageWnd>()->gameObject());
    const auto* card = Game::WindowsMgr().FindWindow<TeamCheckInfoWnd>();
    ASSERT_TRUE(Until([&] { return card->IsVisible(); }));
    const engine::Node* remove = card->gameObject()->Find("Button_false1");
    EXPECT_FALSE(remove->ActiveSelf());
    EXPECT_THAT(Texts(card->gameObject()), ElementsAre("查看", "加为好友"));
    Lead(kMe);
    Frame();
    EXPECT_TRUE(remove->ActiveSelf());
    EXPECT_THAT(Texts(card->gameObject()), ElementsAre("转让队长", "查看", "加为好友", "请离"));
    Update(TeamJudgeUpdateType::DelMember, [](auto& update) { update.Index = {2}; });
    Frame();
    EXPECT_FALSE(card->IsVisible());
}

TEST_F(Teams, AreSoughtWhileTheTimeRunsOn) {
    constexpr int64_t kNow = 1'772'971'200'000;
    Game::Get<HeartBeatController>().ResetGameTime(kNow);
    Say<L2C_TeamJudgeMatchInfoCommand>();
    const auto* window = Game::WindowsMgr().FindWindow<QuickMatchWnd>();
    ASSERT_TRUE(window && Until([&] { return window->IsVisible(); }));
    Game::Get<HeartBeatController>().ResetGameTime(kNow + 90'000);
    Say<L2C_TeamJudgeMatchInfoCommand>([](auto& found) {
        auto& mate = *found.Infos.emplace_back(std::make_shared<Msg::TeamJudgeMatchInfo>());
        mate.RoleId = 1010;
        mate.Idx = 1;
    });
    Frame();
    EXPECT_THAT(TextOf(window, "TimeText"), testing::StartsWith("01:"));
    const engine::Node* places = window->gameObject()->Find("PlayerView");
    EXPECT_FALSE(places->Child(1)->Find("Waiting")->ActiveSelf());
    EXPECT_TRUE(places->Child(2)->Find("Waiting")->ActiveSelf());
    Say<L2C_TeamJudgeMatchUpdateCommand>([](auto& update) {
        update.IsDel = true;
        update.Index = 1;
    });
    EXPECT_TRUE(places->Child(1)->Find("Waiting")->ActiveSelf()) << "he has left";
    Say<L2C_TeamJudgeMatchUpdateCommand>([](auto& update) {
        update.Info = std::make_shared<Msg::TeamJudgeMatchInfo>();
        update.Info->RoleId = 1020;
        update.Info->Idx = 3;
    });
    EXPECT_FALSE(places->Child(3)->Find("Waiting")->ActiveSelf());
    EXPECT_EQ(Pictures(places->Child(3), "Icon"), "head_1020");

    Room(kDungeon, 8, {{8, 0}, {kMe, 1}});
    EXPECT_FALSE(window->IsVisible()) << "the search has led here";
    Say<L2C_TeamJudgeMatchInfoCommand>();
    Room(kDungeon, kMe, {{8, 0}, {kMe, 1}});
    EXPECT_TRUE(window->IsVisible()) << "more are sought for the room";
    EXPECT_THAT(TextOf(window, "TimeText"), testing::StartsWith("00:"));
    Connect();
    ComeToRest();
    Game::WindowsMgr().CloseWindow<TeamMessageWnd>();
    Click(window->gameObject()->Find("Button_Out"));
    Asked<C2L_TeamJudgeMatchCancleCommand>();
    Say<L2C_TeamJudgeMatchCancleCommand>();
    EXPECT_FALSE(window->IsVisible());
}

// Removes the chosen member, even if he has changed his seat before the player confirms.
TEST_F(Teams, RemoveWhoWasMeant) {
    Connect();
    Room(kDungeon, kMe, {{kMe, 0}, {8, 1}, {9, 2}});
    Update(TeamJudgeUpdateType::DelMember, [](auto& update) { update.Index = {1, 2}; });
    Update(TeamJudgeUpdateType::AddMember, [](auto& update) { update.Member = Member(9, 3); });
    Mine().ReqTeamJudgeKick(8);  // this member has left
    Mine().ReqTeamJudgeKick(9);
    EXPECT_EQ(Asked<C2L_TeamJudgeKickCommand>().Index, 3);
}

TEST_F(Teams, TellTheTimeThatIsLeft) {
    constexpr int64_t kNow = 1'772'971'200'000;
    Game::Get<HeartBeatController>().ResetGameTime(kNow);
    const std::pair<int64_t, const char*> times[] = {
        {119'999, "剩余1分钟"}, {60'000, "剩余1分钟"}, {59'999, "不足1分钟"}, {0, "已结束"}};
    for (const auto& [left, text] : times) {
        Say<L2C_TeamJudgeInfoCommand>([&, left = left](auto& room) {
            room.CheckPoint = kBoss;
            room.EndTime = kNow + left;
            room.TeamMember = {Member(kMe, 0)};
        });
        Game::Get<HeartBeatController>().ResetGameTime(kNow);
        EXPECT_EQ(Mine().TimeLeft(), text) << left;
    }
    const auto* room = Game::WindowsMgr().FindWindow<TeamMessageWnd>();
    ASSERT_TRUE(Until([&] { return room->IsVisible(); }));
    Frame(1);
    EXPECT_EQ(TextOf(room, "TimeText"), "已结束");
}

TEST_F(Teams, AreJoinedByThoseWhoMayGoThere) {
    const auto whyNot = [](int battle) {
        EXPECT_FALSE(CheckEntry(battle));
        return Tips();
    };
    EXPECT_THAT(whyNot(kDungeon), ElementsAre(HasSubstr("尚未解锁")));
    EXPECT_THAT(whyNot(kRealm), ElementsAre(HasSubstr("秘境层数")));  // the player was never in a realm
    Say<L2C_RspCheckPointInfoCommand>([](auto& info) {
        info.Checkpoint = {1002};
        auto& realm = info.MijingData.emplace_back(std::make_shared<Msg::CheckPointMijing>());
        realm->Checkpoint = 1011;
        realm->CurLevel = 2;
    });
    EXPECT_THAT(whyNot(kDungeon), ElementsAre(HasSubstr("体力不足")));
    EXPECT_THAT(whyNot(kRealm), ElementsAre(HasSubstr("秘境层数")));  // this battle is the realm's third tier
    EXPECT_THAT(whyNot(kRealm - 1), ElementsAre(HasSubstr("不足，无法加入")));
}

// Invitations in the chat can also be touched in a fight or a run, but nobody can join a team there.
TEST_F(Teams, GatherAtHome) {
    Connect();
    Room(kDungeon, kMe, {{kMe, 0}});
    Game::Get<SceneController>().SceneID = EProcedureType::Pve;
    EXPECT_FALSE(Mine().InviteState(99));
    const int asked = Requests::Count();
    Mine().Join(5, kBoss);
    EXPECT_EQ(Requests::Count(), asked);
    EXPECT_THAT(Tips(), ElementsAre("当前无法进行该操作！"));
}

TEST_F(Teams, AreJoinedFromTheChat) {
    Enter(20, [](auto& character) { character.VP = 100; });  // stamina is full: the client asks for none
    Connect();
    Mine().Join(4, kBoss);
    EXPECT_EQ(Asked<C2L_TeamJudgeApplyCommand>().TeamId, 4);
    EXPECT_THAT(Tips(), ElementsAre("已申请加入队伍！"));
}

TEST_F(Teams, AnswerInvitationsInTheTown) {
    Enter(20, [](auto& character) { character.VP = 100; });  // stamina is full: the client asks for none
    Connect();
    const auto invite = [](int64_t by = 8) {
        Say<L2C_TeamJudgeAskCommand>([by](auto& invitation) {
            invitation.PlayerId = by;
            invitation.Name = "<b>白露";
            invitation.TeamId = 5;
            invitation.CheckPoint = kBoss;
        });
    };
    invite();  // the player is not in the town
    EXPECT_FALSE(Game::WindowsMgr().FindWindow<MessageBoxWnd>());
    Game::Get<CharacterDataController>().IsInMainScene = true;
    invite();
    invite(9);
    EXPECT_THAT(Question(), HasSubstr("白露邀请您一起挑战精英首领·石雁"));
    Box().OnConfirm();
    EXPECT_EQ(Asked<C2L_TeamJudgeAskResponeCommand>().TeamId, 5);
    Room(kBoss, 8, {{8, 0}, {kMe, 1}});
    for (int frame = 0; frame < 10; ++frame) Frame(0.1f);
    EXPECT_EQ(Question(), "") << "the other one comes too late";
    Game::Get<CharacterDataController>().IsInMainScene = false;
}

TEST_F(Teams, AreListedInTheHall) {
    Connect();
    const WindowBase* hall = OpenHall();
    EXPECT_TRUE(Sees(hall, "NoTeam"));
    TellTeams();
    EXPECT_FALSE(Sees(hall, "NoTeam"));
    EXPECT_EQ(Mine().GetTeamInfo().size(), 2u);
    engine::Node* rows = hall->gameObject()->Find("TeamView")->Find("Content");
    EXPECT_THAT(Texts(rows),
                ElementsAre("石阶·协力", HasSubstr("白露 Lv.42"), "加入", "荒井", HasSubstr("白露 Lv.42"), "加入"));
    std::vector<bool> taken;
    for (const auto& place : rows->Child(0)->Find("PlayerNumView")->Children())
        taken.push_back(place->Find("Active")->ActiveSelf());
    EXPECT_THAT(taken, ElementsAre(true, true, false, false));
    Click(hall->gameObject()->Find("Button_CreateTeam"));
    EXPECT_THAT(Tips(), ElementsAre("请先选择一个副本！"));
}

TEST_F(Teams, AgainstBossesHaveTheirOwnTab) {
    Connect();
    TeamWnd* hall = OpenHall();
    const auto show = [&](int tab) {
        hall->TabIndex(tab);
        EXPECT_TRUE(Until([hall] { return hall->CurrentChildWnd()->IsVisible(); }));
        Asked<C2L_TeamJudgeListCommand>();
        return hall->CurrentChildWnd()->gameObject();
    };
    engine::Node* page = show(2);
    engine::Node* bosses = page->Find("Content");
    engine::Node* title = page->Find("TeamTitle");
    const auto marks = [bosses](size_t row) { return Marks(bosses->Child(row), {"SelectBg", "Lock"}); };
    Click(bosses->Child(1));
    EXPECT_EQ(Asked<C2L_TeamJudgeBossListCommand>().BossType, 2);
    TellTeams();
    EXPECT_EQ(Mine().GetTeamInfo().size(), 3u);
    EXPECT_THAT(Texts(bosses), ElementsAre("Lv18.石雁", "Lv15.提灯将", "Lv24.锈水河伯", "Lv21.提灯将", "Lv32.灯市主人",
                                           "Lv40.白骨掌柜", "Lv50.沉钟之心"));
    EXPECT_EQ(marks(1), "SelectBg");
    EXPECT_EQ(marks(6), "Lock");
    EXPECT_THAT(Texts(title), ElementsAre("Lv15.提灯将", "全部队伍"));
    Click(title->Find("Cancel"));
    EXPECT_THAT(Texts(title), ElementsAre("全部队伍"));
    EXPECT_EQ(marks(1), "");
    Asked<C2L_TeamJudgeListCommand>();
    show(0);
    TellTeams();
    EXPECT_EQ(Mine().GetTeamInfo().size(), 2u);
}

TEST_F(Teams, MayPostAgainWhenAPostWasRefused) {
    Room(kBoss, kMe, {{kMe, 0}});
    Connect();
    auto* window = Open<TeamInviteWnd>();
    Asked<C2L_TeamJudgeGetFriendCommand>();
    const auto post = [&](int code) {
        Click(window->gameObject()->Find("Button_Send"));
        EXPECT_EQ(Asked<C2L_ReqChatCommand>().ChatMsg->TeamId, 3);
        Say<L2C_RspChatCommand>([=](auto& reply) { reply.RetCode = code; });
    };
    const Answers guild(Features::IsJoinGuild, [] { return true; });
    Click(window->gameObject()->Find("Tab")->Child(2));
    engine::Node* page = window->gameObject()->Find("PublicRoom");
    EXPECT_THAT(Texts(page), ElementsAre("石雁", "世界频道", "发布"));
    EXPECT_EQ(Pictures(page, "Image"), "head_3201");
    Click(page->Find("Right"));
    EXPECT_EQ(TextOf(page->Find("SwitchTto"), "Text"), "公会频道");
    Click(page->Find("Left"));
    EXPECT_EQ(TextOf(page->Find("SwitchTto"), "Text"), "世界频道");
    post(static_cast<int>(Msg::ErrorCode::ChatTimeLimit));
    EXPECT_THAT(Tips(), ElementsAre(HasSubstr("发言太频繁")));
    EXPECT_TRUE(window->IsVisible());
    post(0);
    EXPECT_FALSE(window->IsVisible());

    Open<TeamInviteWnd>();  // shows the countdown until the next post is allowed
    Click(window->gameObject()->Find("Tab")->Child(2));
    EXPECT_TRUE(window->gameObject()->Find("Time")->ActiveSelf());
    EXPECT_TRUE(IsGrey(window->gameObject()->Find("Button_Send")));
    Game::Get<HeartBeatController>().ResetGameTime(HeartBeatController::MSecond() + 60'500);
    Frame();
    Frame();
    EXPECT_FALSE(window->gameObject()->Find("Time")->ActiveSelf());
    EXPECT_FALSE(IsGrey(window->gameObject()->Find("Button_Send")));
}

TEST_F(Teams, InviteFriendsWhoAreFree) {
    using enum Msg::PlayerStateType;
    const std::pair<int64_t, Msg::PlayerStateType> friends[] = {
        {8, PlayerInPve}, {9, PlayerInFree}, {10, PlayerInTeam}};
    Say<L2C_FriendDataCommand>([&](auto& reply) {
        for (const auto& [id, state] : friends) {
            auto& player = Records::Add(reply.FriendList);
            player.PlayerId = id;
            player.RoleId = 1010;
            player.Name = "P" + std::to_string(id);
        }
    });
    Room(kDungeon, kMe, {{kMe, 0}});
    const auto* window = Open<TeamInviteWnd>();
    Say<L2C_TeamJudgeGetFriendCommand>([&](auto& reply) {
        for (const auto& [id, state] : friends) {
            auto& player = Records::Add(reply.Infos);
            player.PlayerId = id;
            player.Type = state;
        }
    });
    engine::Node* rows = window->gameObject()->Find("Content");
    EXPECT_THAT(Texts(rows), ElementsAre("P9", "邀请"));
    EXPECT_FALSE(window->gameObject()->Find("NoFriend")->ActiveSelf());

    Connect();
    const auto invite = [rows] {
        for (const auto& row : rows->Children())
            if (row->ActiveSelf()) Click(row->Find("Add"));
    };
    invite();
    EXPECT_THAT(Texts(rows), ElementsAre("P9", testing::EndsWith("s"))) << "he needs time to answer";
    EXPECT_THAT(Asked<C2L_TeamJudgeAskCommand>().PlayerIdList, ElementsAre(9));
    EXPECT_THAT(Tips(), ElementsAre("邀请已发送！"));
    Game::Get<HeartBeatController>().ResetGameTime(HeartBeatController::MSecond() + 3500);
    Frame();
    EXPECT_THAT(Texts(rows), ElementsAre("P9", "邀请"));
    for (int seat = 1; seat < TeamController::kSeats; ++seat)
        Update(TeamJudgeUpdateType::AddMember, [seat](auto& update) { update.Member = Member(20 + seat, seat); });
    Asked<C2L_TeamJudgeGetFriendCommand>();  // one of them may have been a friend
    invite();
    EXPECT_THAT(Tips(), ElementsAre("队伍已满，无法邀请好友！"));
    Click(window->gameObject()->Find("Close"));
    EXPECT_FALSE(window->IsVisible());
}

TEST_F(Teams, StayTogetherWhenSomeLessonIsSkipped) {
    Room(kDungeon, kMe, {{kMe, 0}});
    const int asked = Requests::Count();
    Game::EventMgr().FireNow(TaskEvent::GuideSkipEvent{28});
    EXPECT_EQ(Requests::Count(), asked);
}

TEST_F(Teams, FindTheirMissionsByChapter) {
    Connect();
    Say<L2C_RspCheckPointInfoCommand>([](auto& info) { info.Checkpoint = {1002, 1004}; });
    TeamWnd* hall = OpenHall();
    engine::Node* page = hall->CurrentChildWnd()->gameObject();
    engine::Node* chapter = page->Find("Content")->Child(0);
    EXPECT_EQ(Marks(chapter, {"SelectBg", "Lock"}), "");
    TouchChapter(page);
    EXPECT_EQ(Marks(chapter, {"SelectBg", "Lock"}), "SelectBg");
    EXPECT_THAT(Texts(page->Find("Content")), ElementsAre("沉钟之下", "石阶·协力", "灯油库·协力", "石雁之庭·协力",
                                                          "沉钟之下·秘境", "锈水暗渠", "地下灯市", "白骨栈道", "钟心"));
    EXPECT_THAT(Marked(page, "Lock"), ElementsAre(2));
    TouchChapter(page);
    EXPECT_FALSE(page->Find("MissionRes")->ActiveInHierarchy()) << "a second touch folds the chapter";

    hall->TabIndex(1);
    Frame();
    EXPECT_TRUE(Sees(chapter, "Lock")) << "its nightmare comes later";
}

TEST_F(Teams, AreFoundedForTheChosenMission) {
    Enter(20, [](auto& character) { character.VP = 100; });  // stamina is full: the client asks for none
    Connect();
    EmptyPack();
    Say<L2C_RspCheckPointInfoCommand>([](auto& info) { info.Checkpoint = {1002, 1004}; });
    engine::Node* page = OpenHall()->CurrentChildWnd()->gameObject();
    TouchChapter(page);
    const auto choose = [&](size_t mission) {
        Click(page->Find("MissionRes")->Child(mission));
        Asked<C2L_TeamJudgeListCommand>();
        EXPECT_THAT(Marked(page, "SelectBg"), ElementsAre(mission));
    };
    choose(2);
    Click(page->Find("Button_CreateTeam"));
    EXPECT_THAT(Tips(), ElementsAre("该关卡尚未解锁！"));
    choose(1);
    Click(page->Find("Button_CreateTeam"));
    Game::EventMgr().FireNow(OwnedEvent{});  // a gift, no answer
    Click(page->Find("Button_CreateTeam"));
    EXPECT_EQ(Asked<C2L_TeamJudgeCreateCommand>().CheckPoint, 1032);
    EXPECT_THAT(Unread(), testing::IsEmpty());
    Say<L2C_TeamJudgeOptMsgCommand>([](auto& reply) { reply.RetCode = 1; });
    Click(page->Find("Button_Match"));
    EXPECT_THAT(Question(), HasSubstr("匹配前"));
    Box().OnCancel();
    Asked<C2L_SupplementaryFood>();
    EXPECT_EQ(Asked<C2L_TeamJudgeMatchCommand>().CheckPoint, 1032);
}

// A team goes into the realm's phase that the player has reached, not into the first one again.
TEST_F(Teams, EnterARealmWhereItsPhaseBegins) {
    Connect();
    Say<L2C_RspCheckPointInfoCommand>([](auto& info) {
        info.Checkpoint = {1002, 1004};
        auto& realm = info.MijingData.emplace_back(std::make_shared<Msg::CheckPointMijing>());
        realm->Checkpoint = 1011;
        realm->CurLevel = 7;
    });
    engine::Node* page = OpenHall()->CurrentChildWnd()->gameObject();
    TouchChapter(page);
    Click(page->Find("MissionRes")->Children().back().get());
    EXPECT_THAT(Texts(page->Find("TeamTitle")), ElementsAre("沉钟之下 · 沉钟之下·秘境", "全部队伍"));
    EXPECT_EQ(Asked<C2L_TeamJudgeListCommand>().CheckPoint, 1016);
    Click(page->Find("Button_Refresh"));
    EXPECT_EQ(Asked<C2L_TeamJudgeListCommand>().CheckPoint, 1016) << "the same teams anew";
    Click(page->Find("Cancel"));
    EXPECT_EQ(Asked<C2L_TeamJudgeListCommand>().CheckPoint, -1) << "everybody's teams";
}

TEST(TeamDungeons, AreNamedByTheirMaps) {
    ::BattleBase battle;
    battle.name = "荒井";
    EXPECT_EQ(DungeonTitle(battle, nullptr), "荒井");
    auto map = std::make_shared<Msg::TeamTreasureData>();
    map->TreasureQuality = 99;
    map->TreasureAddLv = 2;
    EXPECT_EQ(DungeonTitle(battle, map), "<color=#ffffff>荒井+2</color>");
    map->TreasureLv = 3;
    EXPECT_EQ(DungeonTitle(battle, map), "<color=#ffffff>Lv3 荒井+2</color>");
}

}  // namespace

}  // namespace VurHotfixRunTime
